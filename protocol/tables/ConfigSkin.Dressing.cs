/*
 * Lists the hair slots to hide under the first hat that excludes hair: None and Empty add nothing,
 * All adds what AllHairComponents finds, and another name adds itself.
 */
namespace Tolvix.Protocol;

public sealed partial class ConfigSkin
{
    /// <summary>The hair that finds no room below the hat.</summary>
    internal IEnumerable<string> HiddenHair(ConfigSkinRecord[] records)
    {
        var hat = records.FirstOrDefault(static record => record is { Type: SkinType.Hat, Exclusive: SkinType.Hair });
        return (hat?.Exclusives ?? []).SelectMany(exclusive => exclusive.Component switch
        {
            SkinComponent.None or SkinComponent.Empty => [],
            SkinComponent.All => AllHairComponents(),
            var slot => (string[])[slot],
        });
    }
}

namespace Tolvix.Game;

/// <summary>On a character's place: whoever stands there is glad, or in another mood, for as long as it is seen.</summary>
public sealed class ShowsMood : Component
{
    public CharacterAnimType Mood { get; set; } = CharacterAnimType.Victory;

    CharacterViewPlaceholder Place => field ??= Get<CharacterViewPlaceholder>()!;

    protected override void OnCreated() => Place.OnCharacterLoaded += _ => Play();

    protected override void OnActivated() => Play();

    void Play()
    {
        if (Place.View.Exists()) Place.View.PlayAnim(Mood, true);
    }
}

/*
 * Fills an avatar, each part from the template or from the signed-in user, on the first update
 * after an activation.
 */
namespace Tolvix.Game;

/// <summary>Shows what its template says, or what the signed-in user has.</summary>
public sealed class AvatarPlaceholder : AvatarBaseController
{
    bool isDirty = true;

    public string AvatarValue { get; set; } = "";

    public string FrameValue { get; set; } = "";

    public string NameValue { get; set; } = "";

    public bool UseMyAvatar { get; set; }

    public bool UseMyFrame { get; set; }

    public bool UseMyName { get; set; }

    protected override void OnActivated() => isDirty = true;

    protected override void OnUpdate()
    {
        // Values set between activation and this update still count; later ones show after the
        // next activation.
        if (!isDirty) return;
        isDirty = false;
        var me = AccountData.I?.Me;
        // Without an account, parts taken from the user are null: the usual picture and frame, and
        // the name left as it is.
        SetData(UseMyAvatar ? me?.metadata.avatar : AvatarValue, UseMyFrame ? me?.metadata.avatarFrame : FrameValue, UseMyName ? me?.displayName : NameValue);
    }
}

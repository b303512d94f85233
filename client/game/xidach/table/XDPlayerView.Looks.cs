using System.Collections;

namespace Tolvix.Game;

/// <summary>Who sits there, as their profile says.</summary>
partial class XDPlayerView
{
    int[]? pendingSetSkin;
    int[] currSkin = [];
    int setSkinCounter;

    /// <summary>The character appears with an effect.</summary>
    bool firstAppear = true;

    protected override void OnActivated() => Dress();

    void ShowProfileInfo()
    {
        if (Profile is not { } profile) return;
        TextPlayerName?.Text = profile.Name ?? "";
        OnWalletUpdated();
        AvatarController?.SetProfile(profile, false);
        pendingSetSkin = skinManager.ValidOrDefault(profile.UserMetadata?.skinIds);
        if (!pendingSetSkin.SequenceEqual(currSkin)) HideUntilDressed();
        Dress();
    }

    /// <summary>Puts on what the player wears, once there is a character to wear it.</summary>
    void Dress()
    {
        if (!Host.ActiveInTree || pendingSetSkin is not { } set || ViewHolder.View is not { } character) return;
        pendingSetSkin = null;
        if (set.SequenceEqual(currSkin)) return;
        currSkin = set;
        (character.CheckVip, character.IsVip) = (true, VIPData.I.HasVipAndActive(Profile));
        // The place may be hidden meanwhile, which would end a routine of its own.
        GlobalCoroutine.I.StartCoroutine(Appear(character.SetSkinAsync(set, true, true), ++setSkinCounter, firstAppear));
        firstAppear = false;

        IEnumerator Appear(AsyncAction dressing, int count, bool playsEffect)
        {
            yield return dressing;
            if (this.Exists() && playsEffect && count == setSkinCounter && Host.ActiveInTree) character.PlayForegroundAppearFX(set);
        }
    }
}

/*
 * Gives typed names to single entries of the settings that follow the user, each tied to one key.
 * A getter looks among the unsent changes first and then among what was loaded; a setter drops an
 * equal value and otherwise keeps the new one for the next pass to the server. So neither waits
 * for the network, and renaming a key cuts a property off from what is stored under the old one.
 */
namespace Tolvix.Game;

public sealed partial class RemoteData
{
    public bool IsAutoReadyMatch
    {
        // Kept as the text 1 or 0, not as a bool like the flags below; a missing entry reads as
        // false.
        get => GetPrefString("_7arm", "0") == "1";
        set => SetPrefString("_7arm", value ? "1" : "0");
    }

    /// <summary>
    /// The default is for a missing entry. Null that was set is stored as a marker and comes back
    /// as null.
    /// </summary>
    public string? ModeRankBackground { get => GetPrefString("_8mrb", "BACKGROUND_Rank"); set => SetPrefString("_8mrb", value); }

    public string? ModeNormalBackground { get => GetPrefString("_9mnb", "BACKGROUND_Normal"); set => SetPrefString("_9mnb", value); }

    public string? ModeSoloBackground { get => GetPrefString("_10msb", "BACKGROUND_SatPhat"); set => SetPrefString("_10msb", value); }

    public string? ModeTourneyBackground { get => GetPrefString("_10.1tnb", "BACKGROUND_Tourney"); set => SetPrefString("_10.1tnb", value); }

    public bool IsSetClothes { get => GetPref<bool>("_11tsc"); set => SetPref("_11tsc", value); }

    public bool IsChangedName { get => GetPref<bool>("_12tcn"); set => SetPref("_12tcn", value); }

    public bool MustToDone_Claimed { get => GetPref<bool>("_13tmtd"); set => SetPref("_13tmtd", value); }

    public bool IsFinishedIntroduction { get => GetPref<bool>("_14tfi"); set => SetPref("_14tfi", value); }

    public bool IsFinishedShop { get => GetPref<bool>("_15tfs"); set => SetPref("_15tfs", value); }

    public bool IsFinishedShop_Claimed { get => GetPref<bool>("_16tfsc"); set => SetPref("_16tfsc", value); }

    public bool IsFinishedEgg { get => GetPref<bool>("_17tfe"); set => SetPref("_17tfe", value); }

    public bool IsFinishedEgg_Claimed { get => GetPref<bool>("_18tfec"); set => SetPref("_18tfec", value); }

    public bool IsFinishedMatch { get => GetPref<bool>("_19tfm"); set => SetPref("_19tfm", value); }

    public bool IsFinishedMatch_Claimed { get => GetPref<bool>("_20tfmc"); set => SetPref("_20tfmc", value); }

    public bool IsFinishedVostrel { get => GetPref<bool>("_22tfc"); set => SetPref("_22tfc", value); }

    public bool IsFinishedVostrel_Claimed { get => GetPref<bool>("_24tfcc"); set => SetPref("_24tfcc", value); }

    /// <summary>Trusted milliseconds before which no rewarded video may start.</summary>
    public long NextValueAdsTime { get => GetPref<long>("_25nvads"); set => SetPref("_25nvads", value); }

    public long LastClaimBonusStamina2 { get => GetPref<long>("_26lcbs2"); set => SetPref("_26lcbs2", value); }

    public string? LastMatchTourneyId { get => GetPrefString("_27lmti", ""); set => SetPrefString("_27lmti", value); }

    /// <summary>
    /// JSON of the leaves counted per tournament, which TourneyData writes and reads back; empty is
    /// read as no leaves.
    /// </summary>
    public string? TourneyBanItems { get => GetPrefString("_28tbi", ""); set => SetPrefString("_28tbi", value); }

    /// <summary>
    /// Id of a tournament whose table was left. ExcutePendingBan empties it before counting, so one
    /// note counts once.
    /// </summary>
    public string? TourneyPendingBan { get => GetPrefString("_29tpb", ""); set => SetPrefString("_29tpb", value); }

    public string? BetChoices { get => GetPrefString("_30bc", ""); set => SetPrefString("_30bc", value); }
}

namespace Tolvix.Game;

/// <summary>What the character in the lobby notices about its player.</summary>
/// <param name="Items">Clothes and frames owned.</param>
/// <param name="RankLevel">Higher is better; 0 without a rank.</param>
public sealed record PlayerState(string UserId, long Gold, int Items, int VipLevel, int RankLevel = 0, string RankSeason = "");

/// <summary>
/// Decides what the character reacts to: what has changed since the player was last here, as this device remembers it for
/// each account. Each reaction plays once a day.
/// </summary>
public sealed class CharacterReactions
{
    const string StatusKey = "AUTO_ANIM_SAVED_STATUS";
    const string LastVisitKey = "AUTO_ANIM_LAST_LOGIN";
    const string LoginDayKey = "AUTO_ANIM_LOGIN_DATE";
    const string ItemsKey = "AUTO_ANIM_INVENTORY_COUNT";
    const string VipKey = "AUTO_ANIM_VIP_LEVEL";
    const string RankKey = "AUTO_ANIM_RANK_LEVEL";
    const string SeasonKey = "AUTO_ANIM_RANK_SESSION_ID";

    readonly ITime trustedTime;
    readonly ILookup<CharacterAnimTrigger, ConfigCharacterAutoAnimRecord> rows;
    readonly SavedPlayStatus status;
    readonly PlayerState first;

    /// <summary>Greets the player, who has just arrived.</summary>
    public CharacterReactions(IEnumerable<ConfigCharacterAutoAnimRecord> rows, ITime trustedTime, PlayerState player, long longTimeNoSeeInMs)
    {
        this.rows = rows.ToLookup(static row => row.Trigger);
        this.trustedTime = trustedTime;
        first = player;
        var today = trustedTime.Now;
        var lastVisit = Saved.Get<long>(LastVisitKey);
        // Only the day of the month is stored: after exactly a month the last visit tells that it is another day.
        bool IsToday(int day) => day == today.Day && (lastVisit == 0 || TimeConverter.TimestampToDateTime(lastVisit).Date == today.Date);

        status = Saved.Get<SavedPlayStatus>(StatusKey) is { } saved && IsToday(saved.day) ? saved : new() { day = today.Day };
        Saved.Set(StatusKey, status);
        if (lastVisit != 0 && lastVisit + longTimeNoSeeInMs < trustedTime.Timestamp) Enqueue(CharacterAnimTrigger.Longtimenologin);
        if (Saved.Get<int>(LoginDayKey) is > 0 and var day && !IsToday(day)) EnqueueNews(CharacterAnimTrigger.FirstLogin);
        Saved.Set(LoginDayKey, today.Day);
    }

    /// <summary>The reaction that waits to be played.</summary>
    public CharacterAnimTrigger Pending { get; private set; }

    static AuthDeviceViewStatus Saved => AuthDeviceViewStatus.Local;

    /// <summary>Without anything left to play for it today, a trigger is ignored.</summary>
    public void Enqueue(CharacterAnimTrigger trigger)
    {
        if (Playable(trigger).Any()) Pending = trigger;
    }

    /// <summary>Compares with the last time and remembers this one. The first news counts.</summary>
    public void Look(PlayerState player)
    {
        if (Saved.Get<int>(ItemsKey) is > 0 and var items && items < player.Items) EnqueueNews(CharacterAnimTrigger.NewItem);
        if (Saved.Get<int>(VipKey) is > 0 and var vip && vip < player.VipLevel) EnqueueNews(CharacterAnimTrigger.VipUp);
        if (player.RankSeason != "" && Saved.Get(SeasonKey, "") == player.RankSeason && Saved.Get<int>(RankKey) is > 0 and var rank && rank != player.RankLevel)
            EnqueueNews(player.RankLevel > rank ? CharacterAnimTrigger.Rankup : CharacterAnimTrigger.Rankdown);
        if (player.UserId == first.UserId && first.Gold < player.Gold) EnqueueNews(CharacterAnimTrigger.WinWin);

        Saved.Set(LastVisitKey, trustedTime.Timestamp);
        Saved.Set(ItemsKey, player.Items);
        Saved.Set(VipKey, player.VipLevel);
        Saved.Set(RankKey, player.RankLevel);
        Saved.Set(SeasonKey, player.RankSeason);
    }

    /// <summary>Takes one of the reactions to what is pending, not to be played again today.</summary>
    public ConfigCharacterAutoAnimRecord? Take(bool isEnabled)
    {
        var playable = isEnabled ? Playable(Pending).ToArray() : [];
        Pending = CharacterAnimTrigger.None;
        if (playable.Length == 0) return null;
        var row = playable[Random.Shared.Next(playable.Length)];
        status.played.Add(row.Id);
        Saved.Set(StatusKey, status);
        return row;
    }

    void EnqueueNews(CharacterAnimTrigger trigger)
    {
        if (Pending <= CharacterAnimTrigger.Random) Enqueue(trigger);
    }

    IEnumerable<ConfigCharacterAutoAnimRecord> Playable(CharacterAnimTrigger trigger) => rows[trigger].Where(row => !status.played.Contains(row.Id));

    /// <summary>What was played on a day of the month.</summary>
    sealed class SavedPlayStatus
    {
        public int day;
        public List<int> played = [];
    }
}

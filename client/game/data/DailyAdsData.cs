using System.Collections;

namespace Tolvix.Game;

/// <summary>The day's gifts for watched videos, to be taken one after the other.</summary>
public sealed class DailyAdsData : FeatureData
{
    public DailyAdsData() => I = this;

    public static DailyAdsData I { get; private set; } = null!;

    /// <summary>Null until it is loaded.</summary>
    public DailyAdsRewardResponse? Response { get; private set; }

    /// <summary>Why the last load failed.</summary>
    public string? LastError => State == DataState.Failed ? LastCodeStr : null;

    protected override long EndsAt => Response?.end_at ?? long.MaxValue;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public IDailyAdsItem[] GetRewardList() => Response?.rewards ?? [];

    /// <summary>When the list ends, in trusted time; 0 without one.</summary>
    public long GetSessionExpiredAt() => Response?.end_at ?? 0;

    /// <summary>Gives the ticket that claims a gift. Active VIPs get an empty one at once.</summary>
    public AsyncAction<string> WatchAds() => AdsData.I.ShowRewardVideo(AdTicketType.DailyAdsReward, false, false);

    /// <summary>Takes the next gift, which is the given one. Boxes are opened by the server and left out.</summary>
    /// <param name="adTicket">None for a free gift.</param>
    public AsyncAction<IItem[]> ClaimReward(IDailyAdsItem row, string? adTicket) =>
        Claim(Api.DailyAdsRewardClaimRequest(new() { ad_ticket_id = adTicket }), IItem[]? (claimed) =>
        {
            if (row is DailyAdsRewardInfo info) info.is_claimed = true;
            Lock();
            AccountData.I.RefreshInventory().Forget();
            return [.. (claimed?.rewards ?? []).Where(item => !Config.ConfigConstants.IsBoxItemId(item.item_id))];
        });

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.DailyAdsRewardRequest(new()), callback, list =>
    {
        Response = list;
        Lock();
    });

    protected override void DoReset() => Response = null;

    /// <summary>Only the gift after the last one taken is open.</summary>
    void Lock()
    {
        var rows = Response?.rewards ?? [];
        var last = Array.FindLastIndex(rows, static row => row.is_claimed);
        for (var i = 0; i < rows.Length; i++) rows[i].SetIsLock(i > last + 1);
    }
}

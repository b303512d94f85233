/*
 * Keeps one server record for each kind of stamina and lets it grow in memory between answers.
 * Fetching, buying and claiming for a video all run through Take, which stores the record,
 * restarts the recovery routines, takes payment if there is any, raises the change and reports the
 * new value. The routines raise the same record objects that GetStamina reads, so a record must be
 * replaced before they are restarted.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>What the signed-in user has left for ranked and sat phat matches. It comes back with time, also while nobody asks the server.</summary>
public sealed class StaminaData : FeatureData
{
    public const string Ranked = "ranked";
    public const string SatPhat = "sat_phat";

    /// <summary>Up to here it comes back by itself. Active VIPs always have it.</summary>
    const long Full = 100;

    static readonly string[] allStaminaTypes = [Ranked, SatPhat];

    readonly Dictionary<string, StaminaV1Response> stamina = [];
    readonly List<Routine> recoveries = [];

    public StaminaData() => I = this;

    public static StaminaData I { get; private set; } = null!;

    public long Stamina_Rank => GetStamina(Ranked);

    public long Stamina_SatPhat => GetStamina(SatPhat);

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected override long TimeoutDirtyMs => 300_000;

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    public override DataEvent[] GetDirtyEvents() => [DataEvent.PlayedGame];

    /// <summary>
    /// An active VIP reads as full whatever the record says; for others a type without a record
    /// reads as 0.
    /// </summary>
    public long GetStamina(string staminaType) => VIPData.I.HasVipAndActive() ? Full : stamina.GetValueOrDefault(staminaType)?.value ?? 0;

    public void SetStamina(string staminaType, int newCount)
    {
        // Changes memory only. Without a record nothing happens, and no change is raised.
        if (!stamina.TryGetValue(staminaType, out var record)) return;
        record.value = newCount;
        RaiseChange(staminaType);
    }

    /// <summary>What a refill costs in vora.</summary>
    public long GetStaminaPrice(string staminaType, out long gain)
    {
        var config = stamina.GetValueOrDefault(staminaType)?.config;
        // Until the server's config is there, 5 vora buy 25 for sat phat and 20 for anything else.
        gain = config?.stamina_gain_from_vora ?? (staminaType == SatPhat ? 25 : 20);
        return config?.vora_cost ?? 5;
    }

    public long GetStaminaRecoverySeconds(string staminaType) => stamina.GetValueOrDefault(staminaType)?.config?.recover_interval ?? 300;

    // The results below are the new stamina.

    public AsyncAction<long> FetchStamina(string staminaType) => ActionRoutine.Start<long>(result =>
        Take(staminaType, Api.StaminaV1Request(new() { stamina_type = staminaType }), result));

    public AsyncAction<long> BuyStaminaByVora(string staminaType)
    {
        // Fixed before the request, so what is taken afterwards is the price that was checked,
        // even if the answer brings another config.
        var price = GetStaminaPrice(staminaType, out _);
        return AccountData.I.Vora < price
            ? AsyncAction<long>.FromResult(false, message: $"Not enough vora to buy, required {price}", codeStr: "STAMINA_INSUFFICIENT_VORA")
            : ActionRoutine.Start<long>(result =>
                Take(staminaType, Api.BuyStaminaV1(new() { stamina_type = staminaType }), result, () => AccountData.I.AddVora(-price, true)));
    }

    /// <param name="adTicket">Proves that a video was watched.</param>
    public AsyncAction<long> ClaimStaminaByAds(string staminaType, string? adTicket) => string.IsNullOrEmpty(adTicket)
        ? AsyncAction<long>.FromResult(false, message: "Ad ticket is null or empty", codeStr: "STAMINA_INVALID_AD_TICKET")
        : ActionRoutine.Start<long>(result =>
            Take(staminaType, Api.ClaimStaminaV1Request(new() { stamina_type = staminaType, ad_ticket_id = adTicket }), result));

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        // ToArray starts both requests together and only once; a lazy query would send them again
        // when searched below.
        var fetches = allStaminaTypes.Select(FetchStamina).ToArray();
        yield return fetches.WhenAll();
        // One failure fails the load, with the code of the first in the order of the types; a
        // record that did arrive stays stored.
        if (Array.Find(fetches, static fetch => !fetch.IsSuccess) is { } failed) callback.WithCodeStr(failed.CodeStr).Invoke(false, failed.Message);
        else callback.Invoke(true, "OK");
    }

    protected override void DoReset()
    {
        stamina.Clear();
        // Left running, the routines would go on raising changes for records that are gone.
        StopAutoRecovery();
    }

    IEnumerator Take<T>(string staminaType, AsyncAction<Response<T>> call, AsyncAction<long> result, Action? pay = null) where T : StaminaV1Response
    {
        yield return call;
        // An answer without a record is a failure too; nothing is stored or paid then.
        if (!call.IsApiSuccess(out var record, out var message, out var code) || record == null)
        {
            result.WithCodeStr(code).Invoke(false, message);
            yield break;
        }
        // The type is the record's key, and Recover needs it to raise its change.
        record.stamina_type ??= staminaType;
        stamina[record.stamina_type] = record;
        StartAutoRecovery();
        pay?.Invoke();
        RaiseChange(staminaType);
        result.Invoke(true, "OK", record.value);
    }

    void StartAutoRecovery()
    {
        // Old routines may hold a replaced record; beside the new ones they would raise changes
        // for a value nobody reads.
        StopAutoRecovery();
        foreach (var record in stamina.Values.Where(static record => record.config is { recover_interval: > 0 }))
            recoveries.Add(GlobalCoroutine.I.StartCoroutine(Recover(record, record.config!.recover_interval)));
    }

    void StopAutoRecovery()
    {
        foreach (var recovery in recoveries) recovery.Stop();
        recoveries.Clear();
    }

    IEnumerator Recover(StaminaV1Response record, long seconds)
    {
        while (true)
        {
            yield return Wait.RealSeconds(seconds);
            // The routine goes on at the limit, so stamina spent later comes back. With 300
            // seconds, 98 becomes 100 after ten minutes; a value above 100 is left alone.
            if (record.value >= Full) continue;
            record.value++;
            RaiseChange(record.stamina_type!);
        }
    }
}

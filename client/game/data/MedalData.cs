using System.Collections;

namespace Tolvix.Game;

public interface IMedalData : IFeatureData
{
    IMedal[] GetMedals();

    /// <summary>One id a slot. A refusal tells why by the key of a text.</summary>
    AsyncAction EquipMedals(string?[]? slots);

    /// <param name="fillEmpty">Also gives the empty slots, so that each medal has the place of its slot.</param>
    IMedal[] GetEquipedMedals(bool fillEmpty);

    /// <summary>The slots as the account has them, empty ones included.</summary>
    string?[] GetEquipedMedals_AsStringIds();
}

/// <summary>The medals that the user owns, and the five that the profile shows.</summary>
public sealed class MedalData : FeatureData, IMedalData
{
    public const int Slots = 5;

    readonly List<IMedal> medals = [];

    public MedalData() => I = this;

    public static IMedalData I { get; private set; } = null!;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected override long TimeoutDirtyMs => 300_000;

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    public IMedal[] GetMedals() => [.. medals];

    public string?[] GetEquipedMedals_AsStringIds() => AccountData.I is { IsValid: true, Me: { } me } ? me.metadata.source.medalInfo?.medal2Ids ?? [] : [];

    public IMedal[] GetEquipedMedals(bool fillEmpty)
    {
        var slots = GetEquipedMedals_AsStringIds();
        var shown = Enumerable.Range(0, Slots).Select(i => (i < slots.Length && slots[i] is { Length: > 0 } id ? medals.Find(medal => medal.GetEquipName() == id) : null) ?? new EmptyMedal());
        return [.. shown.Where(medal => fillEmpty || !medal.IsEmpty())];
    }

    public AsyncAction EquipMedals(string?[]? slots)
    {
        if (slots is not { Length: Slots }) return AsyncAction.FromResult(false, codeStr: "MEDAL_FAILED_TO_EQUIP");
        string?[] worn = [.. slots];
        return Claim(Api.UserMedalsEquip(new() { equip_ids = worn }), _ =>
        {
            if (AccountData.I is { IsValid: true, Me: { } me })
            {
                (me.metadata.source.medalInfo ??= new()).medal2Ids = worn;
                PublicProfileCache.UpdateMyCache();
                RaiseChange("MedalIds");
                AccountData.I.ManualRaise("MedalIds");
                Manager.RaiseFeatureDataChanged(AccountData.I);
            }
            RaiseFeatureDataChanged();
        });
    }

    protected override IEnumerator DoFetch(AsyncAction callback) => Receive(Api.UserMedalsRequest(new()), callback, owned =>
    {
        medals.Clear();
        medals.AddRange(owned ?? []);
    });

    protected override void DoReset() => medals.Clear();

    sealed class EmptyMedal : IMedal
    {
        public int GetItemId() => -1;

        public string GetEquipName() => "";

        public bool IsEmpty() => true;
    }
}

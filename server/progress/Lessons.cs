/*
 * Two one-time grants for new players rest on a single saved record per player. ClaimClothes
 * checks the chosen items against the offer in the constants table, while Finish looks a lesson up
 * among the presents and has IsDone confirm it from inventory, purchases, eggs, matches or sign-in
 * providers. Both follow the same order: load the progress, refuse a repeat, validate, save the
 * progress, then hand over the items. The response is built from the very items that were given.
 */
namespace Tolvix.Server;

/// <summary>What newcomers get: clothes to begin with, and a present for each of the four first lessons.</summary>
static class Lessons
{
    /// <summary>
    /// One key covers both grants, so clothes and lessons share a record and a save writes them
    /// together.
    /// </summary>
    const string Feature = "lessons";
    const string Claimed = "api.quest.claimed";

    /// <summary>
    /// The keys are the steps that Finish accepts. A new entry needs its own arm in IsDone, or it
    /// falls to the last one and is judged by sign-in providers.
    /// </summary>
    static readonly Dictionary<string, ApiItem> presents = new()
    {
        [TutorialClaimType.SHOP] = new() { id = 1010000, quantity = 1 },
        [TutorialClaimType.EGG] = new() { id = ItemIds.Hammer, quantity = 3 },
        [TutorialClaimType.MATCH] = new() { id = ItemIds.Gold, quantity = 10_000 },
        [TutorialClaimType.LINK] = new() { id = ItemIds.Vora, quantity = 20 },
    };

    /// <summary>
    /// Inside this class Claimed means the set of finished steps and hides the refusal code of the
    /// same name.
    /// </summary>
    sealed class Progress
    {
        public bool HasClothes;
        public HashSet<string> Claimed = [];
    }

    /// <summary>Gives whatever the player has chosen of the clothes on offer, once.</summary>
    public static TutorialClaimDefaultSkinResponse ClaimClothes(Work work, TutorialClaimDefaultSkinRequest request)
    {
        var progress = work.Load<Progress>(Feature);
        if (progress.HasClothes) throw new Refusal(Claimed, "You have chosen your clothes already.");
        var offered = StarterInventoryItems.Read(work.Tables.Constants).Select(static item => item.id).ToHashSet();
        // A missing list counts as empty and repeats collapse, so 5, 5, 7 becomes 5, 7. The length
        // can then be compared with the number of distinct slots below.
        int[] chosen = [.. (request.itemIds ?? []).Distinct()];
        if (!chosen.All(offered.Contains)) throw Refusal.BadInput("That isn't among the clothes to begin with.");
        // One of each kind, as they can be worn together.
        if (chosen.DistinctBy(static id => SkinIds.TryRead(id, out var slot, out _) ? slot : default).Count() != chosen.Length)
            throw Refusal.BadInput("Only one of each kind.");
        progress.HasClothes = true;
        work.Save(Feature, progress);
        ApiItem[] items = [.. chosen.Select(static id => new ApiItem { id = id, quantity = 1 })];
        Items.Give(work, work.User, items);
        return new() { items = items };
    }

    public static UserQuest Finish(Work work, TutorialFinishAndClaimRequest request)
    {
        // A dictionary throws on a null key, hence the empty string. Past this line the step is
        // known to be a key, which is what the later null-forgiving marks rely on.
        if (!presents.TryGetValue(request.step ?? "", out var present)) throw Refusal.BadInput("There is no such lesson.");
        var progress = work.Load<Progress>(Feature);
        if (progress.Claimed.Contains(request.step!)) throw new Refusal(Claimed, "You have that reward already.");
        if (!IsDone(work, request.step!)) throw new Refusal("TUTORIAL_NOT_FINISHED_ERROR", "Finish the lesson first.");
        progress.Claimed.Add(request.step!);
        work.Save(Feature, progress);
        Items.Give(work, work.User, [present]);
        return new()
        {
            id = request.step, userId = work.User, status = QuestStatus.Claimed, currentScore = 1, targetScore = 1,
            items = [new QuestReward { id = present.id, quantity = present.quantity }],
        };
    }

    /// <summary>
    /// Finish has already refused unknown steps, so the last arm is reached for LINK alone: any
    /// provider besides the device itself will do.
    /// </summary>
    static bool IsDone(Work work, string lesson)
    {
        return lesson switch
        {
            TutorialClaimType.SHOP => Owns(ConstantEnums.Tutorial_ShopSkinId) || Purchases.HasBoughtClothes(work),
            TutorialClaimType.EGG => Owns(ConstantEnums.Tutorial_EggSkinId) || Eggs.History(work, new()).Length > 0,
            TutorialClaimType.MATCH => work.Db.Value<long>($"select count(*) from matchOfPlayer where player = {work.User}") > 0,
            _ => SignIn.Providers(work, work.User).Any(static provider => provider != LoginProviderType.Device),
        };

        bool Owns(ConstantEnums skin) => Items.Owns(work, work.User, work.Tables.Constants.GetInt(skin));
    }
}

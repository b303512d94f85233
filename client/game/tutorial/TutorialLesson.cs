/*
 * Ties each of the four lessons to its pair of flags in RemoteData. A lesson stores no progress
 * itself: its properties pass the current RemoteData.I to delegates given at construction. The
 * constructor is private and the four instances are static, so lessons can be compared by
 * reference, as the claim code does with Egg.
 */
namespace Tolvix.Game;

/// <summary>A tutorial that players take when they like, and get a present for. Other devices know how far they are.</summary>
public sealed class TutorialLesson
{
    /// <summary>
    /// Takes the data as a parameter instead of capturing it, so a replaced RemoteData.I is seen at
    /// the next read.
    /// </summary>
    readonly Func<RemoteData, (bool IsFinished, bool IsClaimed)> read;
    readonly Action<RemoteData, bool> setFinished, setClaimed;

    TutorialLesson(string group, string claimType, Func<RemoteData, (bool, bool)> read, Action<RemoteData, bool> setFinished, Action<RemoteData, bool> setClaimed) =>
        (Group, ClaimType, this.read, this.setFinished, this.setClaimed) = (group, claimType, read, setFinished, setClaimed);

    public static TutorialLesson Shop { get; } = new(TutorialGroupNames.SHOP, TutorialClaimType.SHOP,
        static data => (data.IsFinishedShop, data.IsFinishedShop_Claimed), static (data, value) => data.IsFinishedShop = value, static (data, value) => data.IsFinishedShop_Claimed = value);

    public static TutorialLesson Egg { get; } = new(TutorialGroupNames.EGG, TutorialClaimType.EGG,
        static data => (data.IsFinishedEgg, data.IsFinishedEgg_Claimed), static (data, value) => data.IsFinishedEgg = value, static (data, value) => data.IsFinishedEgg_Claimed = value);

    /// <summary>
    /// Group and ClaimType differ here: the group finds the steps within the client, the claim type
    /// goes out with the request.
    /// </summary>
    public static TutorialLesson Match { get; } = new(TutorialGroupNames.NORMAL, TutorialClaimType.MATCH,
        static data => (data.IsFinishedMatch, data.IsFinishedMatch_Claimed), static (data, value) => data.IsFinishedMatch = value, static (data, value) => data.IsFinishedMatch_Claimed = value);

    public static TutorialLesson Link { get; } = new(TutorialGroupNames.VOSTREL, TutorialClaimType.LINK,
        static data => (data.IsFinishedVostrel, data.IsFinishedVostrel_Claimed), static (data, value) => data.IsFinishedVostrel = value, static (data, value) => data.IsFinishedVostrel_Claimed = value);

    /// <summary>
    /// Has to stay below the four lessons. Static initializers run in textual order, so further up
    /// it would collect nulls.
    /// </summary>
    public static IReadOnlyList<TutorialLesson> All { get; } = [Shop, Egg, Match, Link];

    public string Group { get; }

    /// <summary>The server's name for it.</summary>
    public string ClaimType { get; }

    /// <summary>
    /// Leaves IsClaimed alone. A claim refused as unfinished sets this back to false, which makes
    /// the lesson playable again.
    /// </summary>
    public bool IsFinished { get => read(RemoteData.I).IsFinished; set => setFinished(RemoteData.I, value); }

    public bool IsClaimed { get => read(RemoteData.I).IsClaimed; set => setClaimed(RemoteData.I, value); }

    /// <summary>
    /// Compares exactly, case included, and gives null for a group that is no lesson.
    /// </summary>
    public static TutorialLesson? Find(string group) => All.FirstOrDefault(lesson => lesson.Group == group);
}

namespace Tolvix.Game;

/// <summary>How the signed-in user played last: which game, and for what stakes in each. It follows the user to other devices.</summary>
public sealed class MatchMakingSaveChoices
{
    static MatchMakingSaveChoices? instance;

    readonly RemoteData home = RemoteData.I;

    public List<SavedChoice> choices = [];

    /// <summary>Those of the account that is signed in now.</summary>
    public static MatchMakingSaveChoices I => instance?.home == RemoteData.I ? instance : instance = Load();

    /// <summary>0 for what was never chosen.</summary>
    public int Get(string name) => choices.Find(choice => choice.name == name)?.index ?? 0;

    /// <summary>Holds until the sign-out; to keep it longer, <see cref="Save"/> it.</summary>
    public void Set(string name, int betIndex)
    {
        if (choices.Find(choice => choice.name == name) is { } known) known.index = betIndex;
        else choices.Add(new() { index = betIndex, name = name });
    }

    public void Save()
    {
        // Whoever is signed in next has choices of their own.
        if (!AccountData.I.IsValid) return;
        var text = WireJson.Write(this);
        GameLogger.I.Log($"Bet choices: {text}");
        home.BetChoices = text;
    }

    static MatchMakingSaveChoices Load()
    {
        var saved = RemoteData.I.BetChoices is { Length: > 0 } text ? WireJson.ReadOrDefault<MatchMakingSaveChoices>(text) ?? new() : new();
        saved.choices = [.. (saved.choices ?? []).Where(static choice => choice?.name != null)];
        GlobalApp.Resolve<IAuthentication>().OnPreLogout += OnPreLogout;
        return saved;
    }

    static void OnPreLogout()
    {
        GlobalApp.Resolve<IAuthentication>().OnPreLogout -= OnPreLogout;
        instance = null;
    }
}

public sealed class SavedChoice
{
    public int index;
    public string name = "";
}

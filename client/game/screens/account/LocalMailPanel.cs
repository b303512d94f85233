namespace Tolvix.Game;

/// <summary>
/// Shows the codes that a server on this machine has just "sent", next to the field that wants one. A press takes the
/// code over. Servers elsewhere send real e-mails, and then there is nothing to see.
/// </summary>
public sealed class LocalMailPanel : Component
{
    const int MostShown = 3;

    readonly List<SceneObject> rows = [];
    IReadOnlyList<LocalMail>? shown;

    [UIOutlet("Letters")] SceneObject letters = null!;
    [UIOutlet("Letter")] SceneObject letter = null!;
    [UIOutlet("To")] Label textTo = null!;
    [UIOutlet("LetterCode")] Label textCode = null!;

    /// <summary>Gets the code.</summary>
    public TextInput Field { get; set; } = null!;

    protected override void OnCreated()
    {
        letter.SetActive(false);
        Show([]);
    }

    protected override void OnUpdate()
    {
        var mails = GlobalApp.Resolve<LocalMailbox>()?.Mails ?? [];
        if (mails != shown) Show(mails);
    }

    void Show(IReadOnlyList<LocalMail> mails)
    {
        shown = mails;
        foreach (var row in rows) row.Destroy();
        rows.Clear();
        // Without letters the form stands in the middle.
        Host.GetOrAdd<LayoutItem>().Ignore = mails.Count == 0;
        letters.SetActive(mails.Count > 0);
        // A new code ends the one before it.
        foreach (var mail in mails.DistinctBy(static mail => mail.To).Take(MostShown))
        {
            (textTo.Text, textCode.Text) = (mail.To, mail.Code);
            var row = letter.Clone(letter.Parent);
            row.SetActive(true);
            row.Get<Button>()!.Clicked += () =>
            {
                Field.Text = mail.Code;
                Field.Focus();
            };
            rows.Add(row);
        }
    }
}

/*
 * Open builds the page from its template, lists known names and puts the focus on the text field.
 * A click on a name, a submitted new name or Cancel all end in Close, which completes Answer and
 * destroys the page. Answer is completed just once, so the first outcome counts.
 */
namespace Tolvix.Core;

/// <summary>The local stand-in's page: people choose one of their names, or write a new one.</summary>
public sealed class ProviderDialog : Component
{
    const int MostShown = 3;

    /// <summary>
    /// Continuations run asynchronously, so the code that awaits the answer does not run inside
    /// Close before the page is destroyed.
    /// </summary>
    readonly TaskCompletionSource<string?> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public SceneObject Panel { get; set; } = null!;
    public LocalizationText Title { get; set; } = null!;
    public LocalizationText Advice { get; set; } = null!;
    public SceneObject Known { get; set; } = null!;
    public SceneObject Account { get; set; } = null!;
    public Label AccountName { get; set; } = null!;
    public TextInput NewName { get; set; } = null!;
    public Button Confirm { get; set; } = null!;

    /// <summary>The chosen name; null for none.</summary>
    public Task<string?> Answer => answer.Task;

    public static ProviderDialog Open(SceneObject parent, string provider, IReadOnlyList<string> knownNames)
    {
        var dialog = Templates.Instantiate(nameof(ProviderDialog), parent).Get<ProviderDialog>()!;
        dialog.Title.ForceUpdateText(char.ToUpperInvariant(provider[0]) + provider[1..]);
        if (knownNames.Count == 0) dialog.Advice.ForceUpdateKey("PROVIDER_DIALOG_HINT_FIRST");
        dialog.ShowKnown(knownNames);
        dialog.NewName.Focus();
        return dialog;
    }

    /// <summary>Closes without a choice.</summary>
    public void Cancel() => Close(null);

    protected override void OnCreated()
    {
        Confirm.Clicked += Submit;
        NewName.Submitted += _ => Submit();
    }

    protected override void OnActivated() => World.Current.Keyboard.BackPressed += Cancel;

    protected override void OnDeactivated() => World.Current.Keyboard.BackPressed -= Cancel;

    /// <summary>
    /// Frees whoever waits when the page goes away without a choice; after Close the answer is set
    /// and this changes nothing.
    /// </summary>
    protected override void OnDestroyed() => answer.TrySetResult(null);

    void ShowKnown(IReadOnlyList<string> names)
    {
        // Last names first: of A, B, C, D the rows show D, C, B.
        foreach (var name in names.TakeLast(MostShown).Reverse())
        {
            AccountName.Text = name;
            var row = Account.Clone(Known);
            row.SetActive(true);
            row.Get<Button>()!.Clicked += () => Close(name);
        }
        Account.SetActive(false);
        // Takes the room of missing rows off the panel: with one name and rows 60 high, (3 - 1) *
        // (60 + 12) = 144.
        var unused = (MostShown - Math.Min(names.Count, MostShown)) * (Account.Rect.Size.Y + 12);
        Panel.Rect.SizeDelta -= new Vector2(0, unused);
    }

    void Submit()
    {
        if (!string.IsNullOrWhiteSpace(NewName.Text)) Close(NewName.Text.Trim());
    }

    void Close(string? name)
    {
        answer.TrySetResult(name);
        Host.Destroy();
    }
}

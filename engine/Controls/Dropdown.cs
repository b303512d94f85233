namespace Tolvix.Engine;

/// <summary>One of a drop-down's choices, with whatever the program wants to know it by.</summary>
[Authored]
public sealed class DropdownOption
{
    public DropdownOption() { }

    public DropdownOption(string text, object? data = null) => (Text, Data) = (text, data);

    public string Text { get; set; } = "";

    public Sprite? Sprite { get; set; }

    public object? Data { get; set; }
}

/// <summary>One choice out of a list that opens on a click, above everything else of its tree.</summary>
public sealed class Dropdown : Selectable
{
    int value;
    DropdownList? opened;

    public event Action<int>? Changed;

    public List<DropdownOption> Options { get; set; } = [];

    /// <summary>Shows the chosen text, and its picture.</summary>
    public Label? Caption { get; set; }

    public Image? CaptionImage { get; set; }

    /// <summary>The hidden list. Its copy is shown.</summary>
    public SceneObject? List { get; set; }

    /// <summary>A button somewhere in the list, which is copied for every choice. Its first text and its child "Image" are filled, its child "Mark" shows at the chosen one.</summary>
    public SceneObject? Item { get; set; }

    /// <summary>The chosen index; -1 for none.</summary>
    public int Value
    {
        get => value;
        set => Set(value, true);
    }

    public DropdownOption? Chosen => value >= 0 && value < Options.Count ? Options[value] : null;

    public bool IsOpen => opened.Exists();

    public void SetWithoutNotify(int value) => Set(value, false);

    /// <summary>After the options changed.</summary>
    public void Refresh()
    {
        if (Caption.Exists()) Caption.Text = Chosen?.Text ?? "";
        if (!CaptionImage.Exists()) return;
        CaptionImage.Sprite = Chosen?.Sprite;
        CaptionImage.Host.SetActive(CaptionImage.Sprite != null);
    }

    public void Open()
    {
        if (IsOpen || Options.Count == 0 || !List.Exists() || !Item.Exists()) return;
        var root = Host;
        while (root.Parent != null) root = root.Parent;
        var cover = new SceneObject("dropdown list", root);
        cover.Rect.Stretch();
        cover.Add<Blocker>();
        opened = cover.Add<DropdownList>();
        opened.Open(this);
    }

    public void Close()
    {
        if (!opened.Exists()) return;
        opened.Host.SetActive(false);
        opened.Host.Destroy();
        opened = null;
        World.Current.Keyboard.Focus(this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (List.Exists()) List.SetActive(false);
        Refresh();
    }

    protected override void OnDeactivated()
    {
        if (opened.Exists()) opened.Host.Destroy();
        opened = null;
        base.OnDeactivated();
    }

    private protected override void OnUsed() => Open();

    void Set(int value, bool notify)
    {
        if (this.value == value) return;
        this.value = value;
        Refresh();
        if (notify) Changed?.Invoke(value);
    }
}

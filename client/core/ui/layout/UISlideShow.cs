/*
 * Slides a row of three pages by one step and then puts it back, so that the middle page is the
 * one at rest. SetData makes the pages once, stores the items and fills the middle page. Slide
 * moves idx, fills the page that comes in and starts the tween. When that ends, Content jumps back
 * to zero and the middle page takes over the item, so the view looks the same.
 */
namespace Tolvix.Core;

public enum SlideDirection { Horizontal = 0, Vertical = 1 }

/// <summary>
/// Shows one item after the other, round and round. Three pages do for any number of items: the two at the sides are
/// filled just before they slide in.
/// </summary>
public sealed class UISlideShow : UIResolver
{
    readonly List<object> lstData = [];
    readonly List<UISlideShowItem> items = [];
    int idx;
    Tween? sliding;

    /// <summary>With the item that comes into sight.</summary>
    public event Action<object>? OnItemChanged;

    public SlideDirection Direction { get; set; }

    public Button? BtnPrev { get; set; }

    public Button? BtnNext { get; set; }

    /// <summary>Seconds of one slide.</summary>
    public float Time { get; set; } = 0.2f;

    /// <summary>From one page to the next.</summary>
    public float CellSize { get; set; } = 100;

    public SceneObject Content { get; set; } = null!;

    public UISlideShowItem Template { get; set; } = null!;

    Vector2 Step => Direction == SlideDirection.Horizontal ? new Vector2(CellSize, 0) : new Vector2(0, CellSize);

    public object? GetCurrentItem() => idx < lstData.Count ? lstData[idx] : null;

    /// <summary>
    /// Can come before OnCreated, which then leaves filled data alone. Null counts as no items and
    /// hides the pages. The first item does not raise OnItemChanged.
    /// </summary>
    public void SetData(IEnumerable<object>? data)
    {
        MakePages();
        lstData.Clear();
        lstData.AddRange(data ?? []);
        idx = 0;
        sliding?.Kill();
        Content.Rect.LocalPosition = Vector2.Zero;
        foreach (var item in items) item.Host.SetActive(lstData.Count > 0);
        if (lstData.Count > 0) items[1].DataContext = lstData[0];
    }

    public void OnClickNext() => Slide(1);

    public void OnClickPrev() => Slide(-1);

    protected override void OnCreated()
    {
        if (BtnNext.Exists()) BtnNext.Clicked += OnClickNext;
        if (BtnPrev.Exists()) BtnPrev.Clicked += OnClickPrev;
        if (lstData.Count == 0) SetData(null);
    }

    /// <summary>
    /// Works only once, so Direction and CellSize have to be set before the first SetData, which
    /// may be the one in OnCreated. The pages lie in items as previous, middle and next, at -Step,
    /// 0 and +Step.
    /// </summary>
    void MakePages()
    {
        if (items.Count > 0) return;
        for (var place = -1; place <= 1; place++)
        {
            var page = Template.Host.Clone(Content).Get<UISlideShowItem>()!;
            page.Rect.AnchoredPosition += Step * place;
            items.Add(page);
        }
        Template.Host.SetActive(false);
    }

    void Slide(int by)
    {
        if (sliding is { IsDone: false } || lstData.Count < 2) return;
        // Adding the count keeps the remainder from going negative: with 3 items, going back from
        // 0 gives (0 - 1 + 3) % 3 = 2.
        idx = (idx + by + lstData.Count) % lstData.Count;
        var shown = lstData[idx];
        OnItemChanged?.Invoke(shown);
        // Page 2 comes in for next and page 0 for previous, while Content moves the opposite way.
        items[1 + by].DataContext = shown;
        Content.Rect.LocalPosition = Vector2.Zero;
        sliding = Content.TweenLocalPosition(-Step * by, Time).SetEase(Ease.OutCubic).OnComplete(() =>
        {
            Content.Rect.LocalPosition = Vector2.Zero;
            items[1].DataContext = shown;
        });
    }
}

/// <summary>A page of a slide show.</summary>
public class UISlideShowItem : UIResolver
{
    [NotAuthored]
    public object? DataContext
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    protected virtual void Refresh() { }
}

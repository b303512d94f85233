/*
 * Opens scroll lists on a small fixed view and checks which rows are there, where they lie and
 * what they show. Open builds a host with a cell template, fills the list and lets one step pass;
 * Rows then reads the cells back in reading order. Row remembers what it last drew, so a cell that
 * was moved without being redrawn is noticed. Later tests put a UICollection on the same host for
 * selection, or use a group list with headings.
 */
namespace Tolvix.Tests;

public sealed class ListTests : ClientTest
{
    [Theory]
    [InlineData(10, 1200, "0 120 240")]
    [InlineData(2, 300, "0 120")]
    public void RowsLieBelowEachOtherAndTheContentFillsTheView(int count, float height, string places)
    {
        var list = Open(new() { ContentPadding = new Vector4(0, 10, 0, 10) }, count);

        Assert.Equal(height, list.ContentRect.Size.Y);
        // Positions are those of the rows' middles and count downwards as negative, so half the
        // height and the padding of 10 are taken off to get upper edges. Ten rows need 10 * 100 +
        // 9 * 20 + 20 = 1200 units; two need only 240, and the content is stretched to the 300 of
        // the view.
        Assert.Equal(places, string.Join(" ", Rows(list).Select(row => -10 - row.Rect.AnchoredPosition.Y - row.Rect.Size.Y / 2)));
    }

    /// <summary>At any speed and after any change every place in the view shows its own item, already drawn.</summary>
    [Fact]
    public void EveryPlaceShowsItsItem()
    {
        var list = Open(new(), 10_000);
        foreach (var place in (float[])[0, 40, 290, 3300, 2600, 500_000, 400_000, 90, 110])
        {
            ScrollTo(place);
            AssertInPlace();
        }
        // The first row is just out of sight. It must not come back with its old item.
        list.DataContext.Set(Items(10_000).Reverse());
        ScrollTo(90);
        AssertInPlace();
        // At 90 the rows 0 to 3 can be seen, as row 0 ends at 100 and row 3 starts at 360. At most
        // two spare cells may exist beside these four, however long the list is.
        Assert.InRange(list.GetVisibleCells().Length, 4, 6);

        void ScrollTo(float place)
        {
            list.ContentRect.AnchoredPosition = new Vector2(0, place);
            World.Step();
        }

        void AssertInPlace()
        {
            var top = list.ContentRect.AnchoredPosition.Y;
            // Item i covers i * 120 to i * 120 + 100. With the top at 290 that leaves items 2, 3
            // and 4: item 1 ends at 220, and item 5 starts at 600, beyond the lower edge at 590.
            var wanted = Enumerable.Range(0, list.DataContext.Count).Where(i => i * 120 + 100 > top && i * 120 < top + 300).Select(i => list.DataContext[i]);
            // Rows kept ready outside the view are left out. Drawn is compared rather than
            // DataContext, because a row may hold the right item and still show the old one.
            Assert.Equal(wanted, Rows(list).Where(row => row.Rect.AnchoredPosition.Y - 50 < -top && row.Rect.AnchoredPosition.Y + 50 > -top - 300).Select(static row => row.Drawn!));
        }
    }

    [Fact]
    public void AListThatGetsShortWhileScrolledToItsEndShowsWhatIsLeft()
    {
        var list = Open(new(), 1000);
        list.NormalizedPosition = 0;
        // Until it may swing beyond its ends.
        Play(1);
        list.DataContext.RemoveRange(2, 998);
        Play(1);
        // The two rows left need 220 units, less than the view, so a scroll position far down the
        // old content must be given up for them to appear.
        Assert.Equal([0, 1], Rows(list).Select(static row => row.DataContext!.UniqueId));
    }

    [Fact]
    public void ScrollingAllocatesNothing()
    {
        var list = Open(new(), 10_000);
        long Scroll()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 200; i++)
            {
                list.ContentRect.AnchoredPosition += new Vector2(0, 170);
                World.Step();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        // The first round pays for new cells and for compiling the code, so only the second is
        // measured. Both together move 68,000 units, far from the end of 10,000 rows, so rows keep
        // changing throughout.
        Scroll();
        Assert.InRange(Scroll(), 0, 2000);
    }

    [Fact]
    public void GridsLeaveNoGapForInvisibleItems()
    {
        var items = Items(8);
        items[2].IsCellVisible = false;
        // Three cells of 90 fit into 330 units, two gaps between them included.
        var list = Open(new() { IsGrid = true, BestFit = true, BestFitCellSize = 90, ContentPadding = new Vector4(10, 0, 10, 0) }, items);

        // Cells of one record share a parent, whose height on the screen tells the rows apart.
        // Item 2 gives its place to item 3 instead of leaving a hole.
        Assert.Equal(["0 1 3", "4 5 6", "7"], Rows(list).GroupBy(static row => row.Host.Parent!.Rect.Position.Y).Select(static row => string.Join(" ", row.Select(static cell => cell.Drawn!.UniqueId))));
        // A cell wider than the whole view still gets a row to itself; the count must not drop to
        // zero.
        Assert.Equal(1, Open(new() { IsGrid = true, BestFit = true, BestFitCellSize = 900 }, 3).CellPerRecord);
    }

    [Fact]
    public void AsManyCellsLieSideBySideAsTheWindowNowHasRoomFor()
    {
        var list = Open(new() { IsGrid = true, BestFit = true, BestFitCellSize = 90 }, 9);
        // Cells of 90 with gaps of 20 need 200 units for two, 310 for three and 420 for four. At
        // 220 only three rows of two fit into the height, so items 6 to 8 are out of sight.
        foreach (var (width, rows) in new[] { (330, "0 1 2,3 4 5,6 7 8"), (220, "0 1,2 3,4 5"), (440, "0 1 2 3,4 5 6 7,8") })
        {
            list.Host.Rect.SizeDelta = new Vector2(width, 300);
            // Here new items arrive in the same step as the new width, and the rows must suit
            // both.
            if (width > 400) list.DataContext.Set(Items(9));
            World.Step();
            Assert.Equal(rows, string.Join(",", Rows(list).GroupBy(static row => row.Host.Parent!.Rect.Position.Y).Select(static row => string.Join(" ", row.Select(static cell => cell.Drawn!.UniqueId)))));
        }
    }

    [Fact]
    public void RowsMayDifferInSize()
    {
        var items = Items(3);
        (items[0].CellSize, items[1].CellSize, items[2].CellSize) = (80, 150, 60);
        var list = Open(new() { DynamicCellSize = true }, items);

        // Each row starts where the one before it ends, plus the gap: 80 + 20 = 100, then 100 +
        // 150 + 20 = 270.
        Assert.Equal([(80, 0), (150, 100), (60, 270)], Rows(list).Select(static row => (row.Rect.Size.Y, -row.Rect.AnchoredPosition.Y - row.Rect.Size.Y / 2)));
        Assert.Equal((60, 150), (list.GetMinRecordSize(), list.GetMaxRecordSize()));
    }

    [Theory]
    [InlineData(DefaultJump.Top, 1, 0)]
    [InlineData(DefaultJump.Bottom, 0, 99)]
    [InlineData(DefaultJump.Left, 0, 0)]
    [InlineData(DefaultJump.Right, 1, 99)]
    public void ListsOpenAtTheirEnd(DefaultJump end, float position, int item)
    {
        var direction = end is DefaultJump.Left or DefaultJump.Right ? UIReusableScrollView.Direction.Horizontal : UIReusableScrollView.Direction.Vertical;
        var list = Open(new() { ScrollDirection = direction, DefaultJump = end }, 100);

        // A vertical position runs from 0 at the bottom to 1 at the top, a horizontal one from 0
        // at the left to 1 at the right. That is why Top and Right both expect 1 but show opposite
        // ends of the data.
        Assert.Equal(position, list.NormalizedPosition, 0.001f);
        Assert.NotNull(list.GetVisibleCell(list.DataContext[item]));
    }

    [Fact]
    public void AJumpHoldsTheEndsForAMoment()
    {
        var list = Open(new(), 100, 0.5f);
        Assert.Equal(0.5f, list.NormalizedPosition, 0.001f);

        Play(0.1);
        list.JumpTo(0.2f);
        Play(0.2);
        // By now 0.3 has passed since the first jump but only 0.2 since the second, so the second
        // jump must have started the wait anew. After another 0.1 the ends swing again.
        Assert.Equal(ScrollEnd.Clamped, list.ScrollRect.End);
        Play(0.1);
        Assert.Equal(ScrollEnd.Elastic, list.ScrollRect.End);
    }

    [Fact]
    public void AnEmptyListSaysSo()
    {
        var empty = new SceneObject("Empty");
        var list = Open(new() { EmptyIndicator = empty }, 0);
        Play(0.1);
        Assert.True(empty.ActiveSelf);

        list.DataContext.Add(new BaseCellData());
        // No step is played in between: adding an item hides the indicator at once.
        Assert.False(empty.ActiveSelf);
        list.DataContext[0].IsCellVisible = false;
        // The list still holds one item, but none that can be seen, and after a rebuild that
        // counts as empty.
        list.Rebuild(false);
        Play(0.1);
        Assert.True(empty.ActiveSelf);
    }

    /// <summary>Clicks on items in turn; what is selected afterwards, and what was told.</summary>
    [Theory]
    [InlineData(SelectionMode.Single, false, "0 1 1", "1", "+0 c0 -0 +1 c1 +1 c1")]
    [InlineData(SelectionMode.Single, true, "0 1 1", "", "+0 c0 -0 +1 c1 -1 c1")]
    [InlineData(SelectionMode.Multi, false, "0 2 0", "0 2", "+0 c0 +2 c2 c0")]
    [InlineData(SelectionMode.Multi, true, "0 2 0", "2", "+0 c0 +2 c2 -0 c0")]
    [InlineData(SelectionMode.None, true, "0 1", "", "c0 c1")]
    public void ClicksSelect(SelectionMode mode, bool allowsUnselect, string clicks, string selected, string told)
    {
        var list = Open(new(), 20);
        var collection = list.Host.Add<UICollection>();
        (collection.Mode, collection.AllowUnSelectCell) = (mode, allowsUnselect);
        World.Step();
        var log = new List<string>();
        collection.OnCellSelected += (_, item) => log.Add($"+{item.UniqueId}");
        collection.OnCellUnSelected += (_, item) => log.Add($"-{item.UniqueId}");
        collection.OnCellClicked += (_, item) => log.Add($"c{item.UniqueId}");

        // The rows are read anew for each click, and the number is the place from the top. Only
        // items 0 to 2 are in view, so the cases stay within them.
        foreach (var click in clicks.Split(' ')) Rows(list)[int.Parse(click)].SelectButton!.Click();

        // In single mode the old item is reported as unselected before the new one is selected,
        // and the click itself is told last. A second click on a selected item reports it as
        // selected again in single mode, but in multi mode tells only the click, unless
        // unselecting is allowed.
        Assert.Equal(told, string.Join(" ", log));
        Assert.Equal(selected, string.Join(" ", collection.GetSelectedCells().Select(static item => item.UniqueId)));
        Assert.Equal(selected, string.Join(" ", Rows(list).Where(static row => row.SelectIndicator!.ActiveSelf).Select(static row => row.Drawn!.UniqueId)));
    }

    [Fact]
    public void TheSelectionFollowsTheList()
    {
        var list = Open(new(), 0);
        var collection = list.Host.Add<UICollection>();
        collection.Mode = SelectionMode.Single;
        World.Step();
        var items = Items(6);
        items[2].IsSelected = items[5].IsSelected = true;

        collection.SetData(items);
        // Two items came in marked although the mode allows one. The first keeps its mark, and the
        // mark on the other item itself is cleared.
        Assert.Equal([items[2]], items.Where(static item => item.IsSelected));
        Assert.Same(items[2], collection.GetSelectedCell());

        collection.DataContext[0] = new BaseCellData();
        // Replacing some other item leaves the selection alone; removing the selected one empties
        // it.
        Assert.Same(items[2], collection.GetSelectedCell());
        collection.DataContext.Remove(items[2]);
        Assert.Null(collection.GetSelectedCell());

        // Out of sight, and with force: selected, then not.
        collection.SelectCell(items[5], true);
        Assert.Same(items[5], collection.GetSelectedCell());
        collection.SelectCell(items[5], true);
        Assert.Empty(collection.GetSelectedCells());
    }

    [Fact]
    public void GroupsOpenAndClose()
    {
        var items = Items(9);
        // Items 0 to 3 form group 7 and items 4 to 8 group 2. With three cells to a row both
        // groups take two rows, and the group with the higher number comes first, as its items do.
        for (var i = 0; i < 9; i++) items[i].GroupId = i < 4 ? 7 : 2;
        var row = new SceneObject("Row", null, false);
        row.Add<HorizontalLayout>();
        var record = row.Add<UIGroupRecord>();
        record.STATE_NORMAL = new SceneObject("Normal", row);
        record.STATE_EXPANDER = new SceneObject("Expander", row);
        record.ExpandButton = record.STATE_EXPANDER.Add<Button>();
        var list = Open(new UIGroupScrollView { RecordTemplate = record, CellPerRecord = 3 }, items);
        UIGroupRecord[] Shown() => [.. list.ScrollRect.Content!.GetAllInChildren<UIGroupRecord>().OrderByDescending(static shown => shown.Rect.Position.Y)];
        float[] Places() => [.. Shown().Select(static shown => -shown.Rect.AnchoredPosition.Y - shown.Rect.Size.Y / 2)];

        // A heading, two rows, and the next heading just below the edge.
        Assert.Equal([0, 70, 190], Places());
        Assert.Equal(7, Shown()[0].GroupId);

        Shown()[0].ExpandButton!.Click();
        World.Step();
        // The closed group keeps only its heading. The second heading moves up to 70, and its rows
        // follow at 140 and 140 + 100 + 20 = 260.
        Assert.Equal([0, 70, 140, 260], Places());
        Assert.Equal([4, 5, 6, 7, 8], Rows(list).Select(static cell => cell.DataContext!.UniqueId));

        Shown()[0].ExpandButton!.Click();
        World.Step();
        Assert.Equal([0, 1, 2, 3], Rows(list).Select(static cell => cell.DataContext!.UniqueId));
    }

    static BaseCellData[] Items(int count) => [.. Enumerable.Range(0, count).Select(static i => new BaseCellData { UniqueId = i })];

    /// <summary>
    /// A jump below zero means that the list opens without one.
    /// </summary>
    UIReusableScrollView Open(UIReusableScrollView list, int count, float jump = -1) => Open(list, Items(count), jump);

    /// <summary>330 units wide and 300 high; rows of 100 with gaps of 20.</summary>
    UIReusableScrollView Open(UIReusableScrollView list, BaseCellData[] items, float jump = -1)
    {
        // The host stays switched off until the template, the items and the jump are set, so the
        // list starts with all of them in place. A jump asked for before that moment must
        // therefore be kept.
        var host = new SceneObject("List", null, false);
        host.Rect.SizeDelta = new Vector2(330, 300);
        list.ScrollRect = host.Add<ScrollArea>();
        list.ScrollRect.Content = new SceneObject("Content", host);
        var cell = new SceneObject("Cell", host).Add<Row>();
        cell.Rect.SizeDelta = new Vector2(90, 100);
        cell.SelectButton = cell.Host.Add<Button>();
        cell.SelectIndicator = new SceneObject("Indicator", cell.Host);
        list.CellTemplate = cell;
        host.Add(list);
        list.DataContext.Set(items);
        if (jump >= 0) list.JumpTo(jump);
        host.SetActive(true);
        World.Step();
        return list;
    }

    /// <summary>
    /// Sorted from top to bottom and then from left to right, since the order of the children need
    /// not match the order on the screen once cells are used again.
    /// </summary>
    static List<Row> Rows(UIScrollView list) =>
        [.. list.ScrollRect.Content!.GetAllInChildren<Row>().OrderByDescending(static row => row.Rect.Position.Y).ThenBy(static row => row.Rect.Position.X)];

    sealed class Row : UICell
    {
        public ICellData? Drawn;

        public override void Refresh()
        {
            base.Refresh();
            // Taken down only when the cell is refreshed, so it falls behind DataContext if an
            // item is changed without drawing it.
            Drawn = DataContext;
        }
    }
}

namespace Tolvix.Core;

/// <summary>The end at which a list opens.</summary>
public enum DefaultJump { Top, Bottom, Left, Right }

/// <summary>A list, or a grid, of any length. The rows that scroll out of sight come back at the other end with other items.</summary>
public class UIReusableScrollView : UIScrollView
{
    public enum Direction { Vertical, Horizontal }

    const float ClampedAfterJump = 0.25f;

    readonly List<UIRecordWrapper> records = [];
    readonly Queue<UIRecordWrapper> reusableRecords = [];
    readonly HashSet<int> newIndexes = [];
    readonly Action<UICell, ICellData> raiseCellShowed;
    QuickPool<UIRecord>? uiRecordPool;
    float minRcSize;
    float maxRcSize;
    long mvCounter;
    ScrollEnd? defaultMovementType;
    float prevSizeDelta = -1;
    float prevNormalization = -1;
    float prevHeadEdge;
    Vector2 prevViewport;

    public UIReusableScrollView() => raiseCellShowed = ShowCell;

    public Direction ScrollDirection { get; set; }

    public DefaultJump DefaultJump { get; set; }

    /// <summary>Rows are as long as their items say; otherwise all are <see cref="CellSize"/>.</summary>
    public bool DynamicCellSize { get; set; }

    public float CellSize { get; set; } = 100;

    /// <summary>Between the cells and the rows, sideways and from top to bottom.</summary>
    public Vector2 Spacing { get; set; } = new(20);

    /// <summary>Around the content: left, bottom, right, top.</summary>
    public Vector4 ContentPadding { get; set; }

    /// <summary>Shorter ways than this change nothing.</summary>
    public float OptimalScrollDetalScalar { get; set; } = 1;

    /// <summary>Several cells side by side in a row.</summary>
    public bool IsGrid { get; set; }

    /// <summary>A row takes as many cells of <see cref="BestFitCellSize"/> as there is room for.</summary>
    public bool BestFit { get; set; }

    public float BestFitCellSize { get; set; } = 100;

    /// <summary>The cells of a row get wider until nothing of its room is left.</summary>
    public bool FillsRows { get; set; }

    public int CellPerRecord { get; set; } = 1;

    /// <summary>Where a row's cells lie in it.</summary>
    public Alignment ChildAlignment { get; set; } = Alignment.TopLeft;

    /// <summary>A row of a grid; a plain one is made when there is none.</summary>
    public UIRecord? RTemplate { get; set; }

    /// <summary>0 is the bottom, or the left end.</summary>
    [NotAuthored]
    public float NormalizedPosition
    {
        get => IsVertical ? ScrollRect.Position.Y : ScrollRect.Position.X;
        set
        {
            var position = ScrollRect.Position;
            ScrollRect.Position = IsVertical ? position with { Y = MathF.Abs(value) } : position with { X = MathF.Abs(value) };
        }
    }

    protected bool IsVertical => ScrollDirection == Direction.Vertical;

    protected float RecordSpacing { get; private set; } = 20;

    /// <summary>What each row of the whole list shows, and where it lies.</summary>
    protected List<CellByRecordInfo> CellByRecords { get; } = [];

    /// <summary>The part of the content that can be seen, along the scroll axis.</summary>
    float ActiveHeadEdge => IsVertical ? ContentRect.AnchoredPosition.Y : -ContentRect.AnchoredPosition.X;

    float ActiveTailEdge => ActiveHeadEdge + Along(Viewport.Size);

    /// <summary>Brings the list to a position, at once or when it starts. For a moment it does not swing beyond its ends.</summary>
    public override void JumpTo(float jumpToNormalize)
    {
        base.JumpTo(jumpToNormalize);
        if (!IsInitialized) return;
        var jump = ++mvCounter;
        defaultMovementType ??= ScrollRect.End;
        ScrollRect.End = ScrollEnd.Clamped;
        GlobalCoroutine.I.WaitFor(ClampedAfterJump, () =>
        {
            if (this.Exists() && mvCounter == jump) ScrollRect.End = defaultMovementType.Value;
        });
        NormalizedPosition = JumpToNormalize;
        FillRecords(true);
    }

    /// <summary>Takes the data list as it is now, after items changed their size or visibility.</summary>
    public void Rebuild(bool reset)
    {
        if (!IsInitialized) return;
        FitCells();
        ReBuildCellDataByRecords();
        Refresh(reset);
    }

    /// <summary>Sizes the content and fills the rows. With reset, the list keeps its relative position instead of its place.</summary>
    public void Refresh(bool isReset)
    {
        var position = NormalizedPosition;
        var sum = GetMarginLT() + (IsVertical ? ContentPadding.Y : ContentPadding.Z);
        for (var i = 0; i < CellByRecords.Count; i++) sum += GetRecordSize(i) + (i > 0 ? RecordSpacing : 0);
        prevViewport = Viewport.Size;
        var size = MathF.Max(sum, Along(prevViewport));
        ContentRect.SizeDelta = IsVertical ? ContentRect.SizeDelta with { Y = size } : ContentRect.SizeDelta with { X = size };
        if (isReset && position != 0) NormalizedPosition = position;
        FillRecords(false);
    }

    public virtual float GetMinRecordSize() => minRcSize;

    public virtual float GetMaxRecordSize() => maxRcSize;

    public virtual float GetRecordSize(int dataIndex) => IsValid(dataIndex) ? CellByRecords[dataIndex].MaxSize : CellSize;

    /// <summary>The margin before the first row.</summary>
    public float GetMarginLT() => IsVertical ? ContentPadding.W : ContentPadding.X;

    public float GetSpacing() => IsVertical ? Spacing.Y : Spacing.X;

    public float GetCellSize() => CellSize;

    public float GetDefaultNormilze() => DefaultJump is DefaultJump.Top or DefaultJump.Right ? 1 : 0;

    /// <summary>A row's place below the content's anchors.</summary>
    public float GetRecordPosition(int index) => IsVertical ? -GetRelativeRecordPosition(index) : GetRelativeRecordPosition(index);

    /// <summary>How far a row is from the beginning of the content.</summary>
    public float GetRelativeRecordPosition(int index) => GetMarginLT() + (IsValid(index) ? CellByRecords[index].Position : 0);

    protected virtual UIRecordWrapper CreateRecordWrapper(UIRecord record) => new(record, CellPerRecord, CellPool.ProvideT, CellPool.CollectT);

    protected virtual UIRecordWrapper CreateCellWrapper(UICell cell) => new(cell, CellPool.CollectT);

    protected virtual UIRecord? GetRecordTemplate()
    {
        if (!IsGrid || RTemplate.Exists()) return IsGrid ? RTemplate : null;
        var row = new SceneObject("$[UIRecord] Template", ScrollRect.Content, false);
        (row.Rect.AnchorMin, row.Rect.AnchorMax) = IsVertical ? (new Vector2(0, 0.5f), new Vector2(1, 0.5f)) : (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
        row.Rect.SizeDelta = IsVertical ? new Vector2(0, CellSize) : new Vector2(CellSize, 0);
        LinearLayout layout = IsVertical ? row.Add<HorizontalLayout>() : row.Add<VerticalLayout>();
        layout.Spacing = IsVertical ? Spacing.X : Spacing.Y;
        layout.Alignment = ChildAlignment;
        return RTemplate = row.Add<UIRecord>();
    }

    /// <summary>Gives a row an entry of the table, and its place.</summary>
    protected virtual void UpdateRecord(UIRecordWrapper record, int index, bool forceRefresh)
    {
        record.DataIndex = index;
        if (IsValid(index)) record.UpdateData(IsVertical, CellByRecords[index], raiseCellShowed, forceRefresh);
        record.Active = IsValid(index);
        PlaceRecord(record, index);
    }

    protected void PlaceRecord(UIRecordWrapper record, int index)
    {
        if (IsVertical)
        {
            record.Top = GetRecordPosition(index);
            record.SetOffsetHorizontal(ContentPadding.X, ContentPadding.Z);
        }
        else
        {
            record.Left = GetRecordPosition(index);
            record.SetOffsetVertical(ContentPadding.W, ContentPadding.Y);
        }
    }

    /// <summary>Cuts the visible items into rows.</summary>
    protected virtual void ReBuildCellDataByRecords()
    {
        CellByRecords.Clear();
        CellByRecordInfo? open = null;
        foreach (var cell in DataSet)
        {
            if (!cell.IsCellVisible) continue;
            if (!DynamicCellSize) cell.CellSize = CellSize;
            if (open == null || open.Cells.Count == CellPerRecord)
            {
                open = new CellByRecordInfo(CellByRecords.Count) { MinSize = cell.CellSize, MaxSize = cell.CellSize };
                CellByRecords.Add(open);
            }
            open.Cells.Add(cell);
            open.MinSize = MathF.Min(open.MinSize, cell.CellSize);
            open.MaxSize = MathF.Max(open.MaxSize, cell.CellSize);
        }
        minRcSize = CellByRecords.Count == 0 ? CellSize : CellByRecords.Min(static entry => entry.MinSize);
        maxRcSize = CellByRecords.Count == 0 ? CellSize : CellByRecords.Max(static entry => entry.MaxSize);
        PlaceEntries();
    }

    protected void PlaceEntries()
    {
        ShowEmptyIndicator(CellByRecords.Count == 0);
        var position = 0f;
        foreach (var entry in CellByRecords)
        {
            entry.Position = position;
            position += entry.MaxSize + RecordSpacing;
        }
    }

    protected bool IsValid(int index) => index >= 0 && index < CellByRecords.Count;

    protected override void UIList_OnItemAdded(ICellData cell) => Rebuild(false);
    protected override void UIList_OnItemRemoved(int index, ICellData cell) => Rebuild(false);
    protected override void UIList_AddRange(IEnumerable<ICellData> cells) => Rebuild(false);
    protected override void UIList_OnRemoveRange(int index, int count, IEnumerable<ICellData> cells) => Rebuild(false);
    protected override void UIList_OnItemEdited(int index, ICellData newCell, ICellData oldCell) => Rebuild(true);
    protected override void UIList_Clean() => Rebuild(true);
    protected override void UIList_OnSet(IEnumerable<ICellData> cells) => Rebuild(true);

    protected override void OnCreated()
    {
        base.OnCreated();
        minRcSize = maxRcSize = CellSize;
        (ScrollRect.Vertical, ScrollRect.Horizontal) = (IsVertical, !IsVertical);
        var content = ContentRect;
        (content.AnchorMin, content.AnchorMax) = IsVertical ? (new Vector2(0, 1), Vector2.One) : (Vector2.Zero, new Vector2(0, 1));
        content.Pivot = IsVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        content.AnchoredPosition = content.SizeDelta = Vector2.Zero;
        if (GetRecordTemplate() is { } template)
        {
            uiRecordPool = new QuickPool<UIRecord>(template, ScrollRect.Content!, 0);
            GlobalCoroutine.I.StartCoroutine(uiRecordPool.Initialize(20, null, false));
        }
        ScrollRect.Changed += OnScrolled;
    }

    protected override void OnStartBeforeSpawn()
    {
        // The groups above may not have given the list its size yet.
        SceneObject? outermost = null;
        for (var at = Host; at != null; at = at.Parent)
            if (at.Get<LayoutComponent>() != null) outermost = at;
        if (outermost != null) Layout.Rebuild(outermost);

        CellPerRecord = !IsGrid ? 1 : BestFit ? FindBestFitCellPerRecord() : Math.Max(1, CellPerRecord);
        RecordSpacing = GetSpacing();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        JumpTo(JumpToNormalize == NoJump ? GetDefaultNormilze() : JumpToNormalize);
    }

    protected override void OnLateUpdate()
    {
        // The window, and with it the list, may have got another size.
        if (IsInitialized && Viewport.Size != prevViewport) Rebuild(false);
        base.OnLateUpdate();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ScrollRect.Changed -= OnScrolled;
    }

    void FitCells()
    {
        if (!IsGrid || !BestFit || FindBestFitCellPerRecord() is var fitting && fitting == CellPerRecord) return;
        CellPerRecord = fitting;
        foreach (var record in records) record.Record?.Resize(fitting);
    }

    void ShowCell(UICell cell, ICellData data)
    {
        if (FillsRows)
        {
            var room = Viewport.Size.X - ContentPadding.X - ContentPadding.Z + Spacing.X;
            cell.Rect.SizeDelta = cell.Rect.SizeDelta with { X = room / CellPerRecord - Spacing.X };
        }
        RaiseOnCellShowed(cell, data);
    }

    void OnScrolled(Vector2 position)
    {
        if (!IsInitialized) return;
        FillRecords(true);
        ShowChanges();
    }

    int FindBestFitCellPerRecord()
    {
        var room = IsVertical
            ? Viewport.Size.X - ContentPadding.X - ContentPadding.Z
            : Viewport.Size.Y - ContentPadding.Y - ContentPadding.W;
        var gap = IsVertical ? Spacing.X : Spacing.Y;
        return Math.Max(1, (int)((room + gap) / (BestFitCellSize + gap)));
    }

    /// <summary>Gives the rows that can't be seen any more to the entries that now can.</summary>
    void FillRecords(bool fromScroller)
    {
        var extent = Along(ContentRect.SizeDelta);
        var position = NormalizedPosition;
        // A list that got shorter at its end moves although its relative position stays.
        if (fromScroller && extent == prevSizeDelta && MathF.Abs(ActiveHeadEdge - prevHeadEdge) < OptimalScrollDetalScalar
            && MathF.Abs(position - prevNormalization) < MathF.Min(OptimalScrollDetalScalar / extent, 0.001f)) return;
        (prevSizeDelta, prevNormalization, prevHeadEdge) = (extent, position, ActiveHeadEdge);

        var (first, end) = FindEntriesInSight();
        newIndexes.Clear();
        for (var i = first; i < end; i++) newIndexes.Add(i);
        foreach (var record in records)
            if (!newIndexes.Remove(record.DataIndex)) reusableRecords.Enqueue(record);

        for (var i = first; i < end; i++)
        {
            if (!newIndexes.Contains(i)) continue;
            if (reusableRecords.TryDequeue(out var record)) UpdateRecord(record, i, true);
            else records.Add(CreateRecord(i));
        }
        reusableRecords.Clear();

        var isRefreshed = !fromScroller || newIndexes.Count > 0;
        foreach (var record in records)
        {
            if (record.DataIndex < first || record.DataIndex >= end) record.Active = false;
            // A row that was out of sight may have missed a change of its items.
            else if (!newIndexes.Contains(record.DataIndex)) UpdateRecord(record, record.DataIndex, isRefreshed || !record.Active);
        }
    }

    UIRecordWrapper CreateRecord(int index)
    {
        var record = uiRecordPool != null ? CreateRecordWrapper(uiRecordPool.ProvideT()) : CreateCellWrapper(CellPool.ProvideT());
        record.SetAnchors(ContentRect.AnchorMin, ContentRect.AnchorMax);
        UpdateRecord(record, index, true);
        return record;
    }

    (int First, int End) FindEntriesInSight()
    {
        var (head, tail) = (ActiveHeadEdge, ActiveTailEdge);
        int first = 0, end = CellByRecords.Count;
        while (first < end)
        {
            var middle = (first + end) / 2;
            if (GetRelativeRecordPosition(middle) + CellByRecords[middle].MaxSize < head) first = middle + 1;
            else end = middle;
        }
        while (end < CellByRecords.Count && GetRelativeRecordPosition(end) <= tail) end++;
        return (first, end);
    }

    float Along(Vector2 size) => IsVertical ? size.Y : size.X;
}

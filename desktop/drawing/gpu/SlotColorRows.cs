namespace WrackleDesktop;

/// <summary>Which figure has which row of the colour texture. When all are taken, the longest unseen gives way.</summary>
public sealed class SlotColorRows(int count)
{
    sealed class Row(int index)
    {
        public readonly int Index = index;
        public int Version = -1;
        public long LastUse;
    }

    readonly Dictionary<SlotColors, Row> _rows = [];
    long _uses;

    /// <param name="isStale">The row doesn't hold these colours yet; the caller writes them.</param>
    public int RowOf(SlotColors colors, out bool isStale)
    {
        if (!_rows.TryGetValue(colors, out var row)) _rows[colors] = row = new(FreeRow());
        isStale = row.Version != colors.Version;
        (row.Version, row.LastUse) = (colors.Version, ++_uses);
        return row.Index;
    }

    int FreeRow()
    {
        if (_rows.Count < count) return _rows.Count;
        var (oldest, row) = _rows.MinBy(entry => entry.Value.LastUse);
        _rows.Remove(oldest);
        return row.Index;
    }
}

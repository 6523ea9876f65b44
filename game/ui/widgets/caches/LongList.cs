namespace WrackleGame;

/// <summary>A list that may have thousands of rows: each is made when the player has scrolled near it.</summary>
public sealed class LongList<TItem, TRow>(ChildBehaviourCache<TRow> rows, Action<TRow, TItem> show) where TRow : Component
{
    const int RowsAtOnce = 20;
    const float Ahead = 600;

    readonly ScrollView _view = rows.GetParent().SceneObject.GetInParents<ScrollView>(includeInactive: true)!;
    IReadOnlyList<TItem> _items = [];

    /// <summary>As many rows as there were: a list that is filled again stays where the player is in it.</summary>
    public void Fill(IReadOnlyList<TItem> items)
    {
        var wanted = Math.Max(RowsAtOnce, rows.Count);
        _items = items;
        rows.Reset();
        Add(wanted);
        rows.Trim();
    }

    /// <summary>Call it in each frame; true when there are more rows now.</summary>
    public bool Follow()
    {
        if (rows.Count >= _items.Count || _view.HiddenBelow > Ahead) return false;
        Add(RowsAtOnce);
        return true;
    }

    void Add(int count)
    {
        foreach (var item in _items.Skip(rows.Count).Take(count)) show(rows.Get(active: true), item);
    }
}

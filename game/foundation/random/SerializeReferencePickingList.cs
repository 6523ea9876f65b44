using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum PickingOrder { InOrder = 0, Random = 16, RandomWithElimination = 17 }

/// <summary>
/// Authored items, of mixed kinds if need be, that are picked one after the other, perhaps only so many in a series.
/// </summary>
public sealed class SerializeReferencePickingList<T>
{
    [Authored] PickingOrder _pickingOrder;

    /// <summary>How many picks a series has; below 1 it never ends.</summary>
    [Authored] int _pickingLimit;

    [Authored] T[] _items = [];

    readonly List<T> _left = [];
    int _pickIndex;
    int _pickedItemCount;

    public SerializeReferencePickingList() { }

    public SerializeReferencePickingList(PickingOrder order, int limit, params T[] items) =>
        (_pickingOrder, _pickingLimit, _items) = (order, limit, items);

    public IReadOnlyList<T> Items => _items;

    public int Count => _items.Length;

    public bool IsEmpty() => Count == 0;

    /// <summary>The next item of the series. After the last one it answers no once; then a new series begins.</summary>
    public bool TryPickItem([MaybeNullWhen(false)] out T pickedItem)
    {
        pickedItem = default;
        if (_pickingLimit >= 1 && _pickedItemCount >= _pickingLimit)
        {
            Reset();
            return false;
        }
        pickedItem = PickItem();
        _pickedItemCount++;
        return true;
    }

    /// <summary>The next item, however many there were. There must be one.</summary>
    public T PickItem() => _pickingOrder switch
    {
        PickingOrder.RandomWithElimination => _left.DrawFromBag(_items),
        PickingOrder.Random => _items.GetRandom(),
        _ => PickInOrder(),
    };

    /// <summary>Ends the series.</summary>
    public void Reset()
    {
        _left.Clear();
        _pickIndex = 0;
        _pickedItemCount = 0;
    }

    T PickInOrder()
    {
        var item = _items[_pickIndex];
        _pickIndex = (_pickIndex + 1) % Count;
        return item;
    }
}

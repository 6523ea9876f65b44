/*
 * Keeps a count within two limits. After Initialize, each change goes through SetCount, which
 * clamps it, has the derived class redraw, then tells listeners.
 */
namespace WrackleGame;

/// <summary>A whole number that the player steps between two limits.</summary>
public abstract class CounterBase : UiElement
{
    public int Count { get; private set; }
    public int Min { get; private set; }
    public int Max { get; private set; }

    public Signal<int> OnValueChanged { get; } = new();

    /// <summary>Tells nobody.</summary>
    public void Initialize(int min, int max, int count)
    {
        (Min, Max) = (Math.Min(min, max), Math.Max(min, max));
        // Needs the limits sorted above, as Math.Clamp throws when the lower exceeds the upper.
        Count = Math.Clamp(count, Min, Max);
        UpdateState();
    }

    public void Increase() => SetCount(Count + 1);

    public void Decrease() => SetCount(Count - 1);

    public virtual void SetCount(int countToSet)
    {
        countToSet = Math.Clamp(countToSet, Min, Max);
        // With Max 3, Increase at 3 clamps 4 back to 3 and raises nothing.
        if (countToSet == Count) return;
        Count = countToSet;
        UpdateState();
        OnValueChanged.Raise(Count);
    }

    protected abstract void UpdateState();
}

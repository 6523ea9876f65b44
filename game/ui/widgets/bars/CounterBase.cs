using System.Globalization;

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
        Count = Math.Clamp(count, Min, Max);
        UpdateState();
    }

    public void Increase() => SetCount(Count + 1);

    public void Decrease() => SetCount(Count - 1);

    public virtual void SetCount(int countToSet)
    {
        countToSet = Math.Clamp(countToSet, Min, Max);
        if (countToSet == Count) return;
        Count = countToSet;
        UpdateState();
        OnValueChanged.Raise(Count);
    }

    protected abstract void UpdateState();
}

/// <summary>The number between two buttons. Locked, it stays as it is.</summary>
public sealed class TextBoxCounter : CounterBase
{
    [Authored] Button _leftButton = null!;
    [Authored] Button _rightButton = null!;
    [Authored] Label _text = null!;

    bool _locked;

    protected override void OnCreated()
    {
        _leftButton.Clicked.Add(Decrease);
        _rightButton.Clicked.Add(Increase);
    }

    public override void SetCount(int countToSet)
    {
        if (!_locked) base.SetCount(countToSet);
    }

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    void SetLocked(bool locked)
    {
        _locked = locked;
        _leftButton.Interactable = _rightButton.Interactable = !locked;
    }

    protected override void UpdateState() => _text.Text = Count.ToString(CultureInfo.InvariantCulture);
}

/*
 * Wires two buttons to the count of the base class and writes that count into a label. While it is
 * locked, both buttons are unusable and SetCount does nothing.
 */
using System.Globalization;

namespace WrackleGame;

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
        // Calls from code are refused as well, and a refused count isn't kept for the unlocking.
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

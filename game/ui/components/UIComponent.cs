namespace WrackleGame;

/// <summary>A row, a card, a field that reacts to pointer and selection and, while it is selected, to an input action.</summary>
public class UIComponent : Selectable
{
    /// <summary>Pressing it shows the selected element pressed.</summary>
    [Authored] int _inputActionId = UIInteractable.NoAction;
    /// <summary>For whom it shows that it is selected.</summary>
    [Authored] InputFlags _selectableInputs = InputFlags.All;

    bool _hasButton;

    protected override Look FindLook()
    {
        var look = base.FindLook();
        if (look == Look.Disabled) return look;
        if (IsSelected && _hasButton) return Look.Pressed;
        if (look != Look.Selected || WrackleInputManager.HasActiveInput(_selectableInputs)) return look;
        return HasPointer ? Look.Highlighted : Look.Normal;
    }

    protected override void OnLateFrame()
    {
        var hasButton = IsSelected && WrackleInputManager.GetButton(_inputActionId);
        if (_hasButton == hasButton) return;
        _hasButton = hasButton;
        UpdateLook();
    }
}

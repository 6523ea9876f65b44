namespace WrackleGame;

/// <summary>The base of the game's own buttons.</summary>
public abstract class CustomButton : Button;

public sealed class LabelledButton : CustomButton
{
    [Authored("label")] Label _label = null!;

    public Label Label => _label;
}

/// <summary>Shows another picture while it can't be used.</summary>
public sealed class ButtonWithIconAndLabel : CustomButton
{
    [Authored] Label _label = null!;
    [Authored] Image _icon = null!;

    Sprite? _normal, _disabled;

    public void Initialize(TermRef label, Sprite? icon, Sprite? iconDisabled)
    {
        _label.Term = label;
        (_normal, _disabled) = (icon, iconDisabled);
        ShowLook(Look, instantly: true);
    }

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        _icon.OverrideSprite = look == Look.Disabled ? _disabled : _normal;
    }
}

/// <summary>Does something else for the right mouse button.</summary>
public sealed class MultiButton : CustomButton
{
    public Signal RightClicked { get; } = new();

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (e.Button == MouseButton.Right && IsUsable) RightClicked.Raise();
    }
}

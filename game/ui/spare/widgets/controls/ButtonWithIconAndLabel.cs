/*
 * Swaps the icon's override sprite with the button's look: one for Disabled, the other for the
 * rest.
 */
namespace WrackleGame;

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
        // The look itself hasn't changed, so the new sprites have to be applied by hand.
        ShowLook(Look, instantly: true);
    }

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        _icon.OverrideSprite = look == Look.Disabled ? _disabled : _normal;
    }
}

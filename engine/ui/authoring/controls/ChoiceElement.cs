namespace Keel;

/// <summary>
/// <c>choice: house</c>: an icon that stays pressed; of those in one group one at a time, as the tabs of a panel.
/// </summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ChoiceElement : Element
{
    [Authored] Sprite? _icon;
    [Authored] bool _isOn;
    [Authored(Default = "button")] BoxStyle _style = null!;
    [Authored(Default = "active")] BoxStyle _onStyle = null!;

    public override Type Control => typeof(Toggle);

    public override void Build(SceneObject target)
    {
        var box = Ui.Need<Image>(target);
        (box.Style, box.Sprite) = (_style, _icon);
        var toggle = Ui.Need<Toggle>(target);
        (toggle.OnStyle, toggle.JoinsGroupAbove) = (_onStyle, true);
        toggle.SetIsOnWithoutNotify(_isOn);
    }
}

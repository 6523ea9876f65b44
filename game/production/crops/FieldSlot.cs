namespace WrackleGame;

/// <summary>One bed of a field in its panel: the crop, and how far it is planted or grown.</summary>
public sealed class FieldSlot : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Image _slider = null!;

    public Decoration? Decoration { get; private set; }

    protected override void OnLateFrame() => _slider.FillAmount = Decoration.OrNull()?.ConstructionHandler.Progress ?? 0;

    /// <summary>None for an empty bed.</summary>
    public void InitializeSlot(Decoration? decoration)
    {
        Decoration = decoration;
        _icon.SceneObject.SetActive(decoration.Exists());
        _icon.Sprite = decoration.OrNull()?.Properties.Icon;
        OnLateFrame();
    }
}

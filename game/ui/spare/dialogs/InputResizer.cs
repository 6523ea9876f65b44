namespace WrackleGame;

/// <summary>Gives an element another size for players with a gamepad.</summary>
public sealed class InputResizer : UiElement
{
    public enum LayoutElementSetting
    {
        MinWidth = 0,
        MinHeight = 1,
        MinWidthAndHeight = 2,
        PreferredWidth = 3,
        PreferredHeight = 4,
        PreferredWidthAndHeight = 5,
    }

    public struct InputSize
    {
        [Authored] public InputFlags InputFlags;
        [Authored] public Vector2 Size;
    }

    /// <summary>The first that fits counts.</summary>
    [Authored] InputSize[] _inputSizes = [];
    /// <summary>Without one the element itself is sized.</summary>
    [Authored] LayoutElement? _layoutElement;
    [Authored] LayoutElementSetting _layoutElementSetting;
    [Authored] bool _horizontal, _vertical;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, Resize);
        Resize(null);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, Resize);

    void Resize(GameEvent? gameEvent)
    {
        var index = Array.FindIndex(_inputSizes, entry => (entry.InputFlags & WrackleInputManager.ActiveInput) != 0);
        if (index < 0) return;
        var size = _inputSizes[index].Size;
        if (_layoutElement.Exists()) Resize(_layoutElement, size);
        else RectTransform.Size = new(_horizontal ? size.X : RectTransform.Width, _vertical ? size.Y : RectTransform.Height);
    }

    void Resize(LayoutElement element, Vector2 size)
    {
        var hasWidth = _layoutElementSetting is not (LayoutElementSetting.MinHeight or LayoutElementSetting.PreferredHeight);
        var hasHeight = _layoutElementSetting is not (LayoutElementSetting.MinWidth or LayoutElementSetting.PreferredWidth);
        if (_layoutElementSetting < LayoutElementSetting.PreferredWidth)
        {
            if (hasWidth) element.MinWidth = size.X;
            if (hasHeight) element.MinHeight = size.Y;
        }
        else
        {
            if (hasWidth) element.PreferredWidth = size.X;
            if (hasHeight) element.PreferredHeight = size.Y;
        }
    }
}

namespace WrackleGame;

/// <summary>A button at the right edge beside a dialogue. Without an action it is only a sign.</summary>
public sealed class TouchPrompt : UiElement
{
    const float Height = 52, Margin = 24, LeastRoom = 36;

    [Authored] Button _button = null!;
    [Authored] Image _image = null!;
    [Authored] Label _label = null!;
    [Authored] CanvasGroup _group = null!;
    [Authored] SceneObject _signBoard = null!;
    /// <summary>Presses it with a gamepad.</summary>
    [Authored] CtlmapButton _key = null!;

    Action? _action;

    /// <summary>
    /// What all of them may take, in the town or over the chart: from the lower right corner of a screen that is 720 high.
    /// </summary>
    public static Rect Room(bool isMap) => isMap ? new(-374, 271, 350, 114) : new(-248, 95, 224, 110);

    /// <summary>None while it is hidden.</summary>
    public string? Text => SceneObject.ActiveSelf ? _label.Text : null;

    protected override void OnCreated() => _button.Clicked.Add(Click);

    public void Click() => _action?.Invoke();

    /// <summary>Sizes are those of a screen that is 720 high.</summary>
    public void Show(string? text, Action? action, float width, float above)
    {
        _action = action;
        SceneObject.SetActive(text is not null && Screen.Size.Y > 0);
        if (!SceneObject.ActiveSelf) return;
        _label.Text = text!;
        // On a button's board it would ask to be pressed, and on none it would be the name of whatever lies beneath. A sign lets
        // clicks through to the chart.
        _image.Enabled = _key.Enabled = _group.CatchesPointer = action is not null;
        _signBoard.SetActive(action is null);
        var room = Screen.Size.X / (Screen.Size.Y / 720) - LeastRoom;
        var scale = GameManager.UIManager!.CanvasResolution.Y / 720;
        RectTransform.Size = new Vector2(Math.Clamp(room, 0, width), Height) * scale;
        RectTransform.AnchoredPosition = new Vector2(-Margin, above) * scale;
    }

    public void Hide() => SceneObject.SetActive(false);
}

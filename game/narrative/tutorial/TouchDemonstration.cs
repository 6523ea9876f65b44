namespace WrackleGame;

/// <summary>Tells a player who uses his fingers how to do what the text beside it tells for keys.</summary>
public sealed class TouchDemonstration : UiElement
{
    [Authored] Label _label = null!;
    [Authored] TermRef _forKeys, _forTouch;
    [Authored] string _simplifiedChinese = "", _traditionalChinese = "";

    bool? _isTouch;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _isTouch = null;
    }

    protected override void OnFrame()
    {
        if (_isTouch == WrackleInputManager.IsTouch) return;
        _isTouch = WrackleInputManager.IsTouch;
        var chinese = Texts.Language.Code switch { "zh-CN" => _simplifiedChinese, "zh-TW" => _traditionalChinese, _ => "" };
        if (_isTouch is true && chinese.Length > 0) _label.Text = chinese;
        else _label.Term = _isTouch is true && _forTouch.HasText ? _forTouch : _forKeys;
    }
}

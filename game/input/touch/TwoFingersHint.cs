namespace WrackleGame;

/// <summary>Tells whoever drags a building with one finger that two move the view from there.</summary>
public sealed class TwoFingersHint : Component
{
    /// <summary>Seconds until it is said again.</summary>
    const float Rest = 30;

    [Authored] TermRef _text;

    float _saidAt = float.NegativeInfinity;

    protected override void OnFrame()
    {
        if (WrackleTouchInput.DraggedInVain is not { } finger || Clock.UnscaledNow - _saidAt < Rest) return;
        if (CameraController.Instance is not { IsSteered: true }) return;
        _saidAt = Clock.UnscaledNow;
        TooltipPanel.DisplayErrorTooltip(this, finger, _text.Text);
    }
}

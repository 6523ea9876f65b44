namespace WrackleGame;

/// <summary>On the chart, answers the keys for what can only be done in the town's view.</summary>
public sealed class TownOnlyKeys : UiElement
{
    [Authored] ActionRef[] _keys = [];
    [Authored] TermRef _answer;

    protected override void OnFrame()
    {
        if (UIManager.State is UIState.Paused or UIState.Typing
            || !Array.Exists(_keys, static key => WrackleInputManager.GetButtonDown(key))) return;
        if (WorldMapManager.WorldMap?.CanBeClosed() == false)
        {
            MapUIInteractable.SayWhyMapStays();
            return;
        }
        var middle = RectTransform.ScreenRect.Center;
        TooltipPanel.DisplayErrorTooltip(this, new(middle.X, middle.Y), _answer.Text, isPointedAt: false);
    }

    protected override void OnDisabled() => TooltipPanel.CloseErrorTooltip(this);
}

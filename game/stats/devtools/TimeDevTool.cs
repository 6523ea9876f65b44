namespace WrackleGame;

/// <summary>Shows the time of day, and sets it while it is held.</summary>
public sealed class TimeDevTool : Slider
{
    protected override void OnCreated()
    {
        base.OnCreated();
        ValueChanged.Add(GeneralDevTools.SetGameTime);
    }

    protected override void OnLateFrame()
    {
        if (!IsPressed && TimeManager.TryReturnCurrentDay(out var day)) SetValueWithoutNotify(day.NormalizedDayProgress);
    }
}

namespace WrackleGame;

/// <summary>A control that says itself what a press on it does.</summary>
public interface ISubmitInfo : IAlive
{
    /// <summary>Empty while it would do nothing.</summary>
    TermRef SubmitHint { get; }
}

/// <summary>Tells what "submit" does with the selected control, if it does anything.</summary>
public sealed class CtlmapSubmitInfo : CtlmapInfo
{
    [OnlyAlive] static Selectable? Selected => EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<Selectable>();

    public override TermRef Description => Selected is ISubmitInfo control ? control.SubmitHint : base.Description;

    public override bool VisibleInCtlmapActionInfoBar() =>
        base.VisibleInCtlmapActionInfoBar() && Selected is ISubmitHandler && Selected.IsInteractable() && !Description.IsEmpty;
}

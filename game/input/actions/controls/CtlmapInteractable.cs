namespace WrackleGame;

/// <summary>Tells its listeners.</summary>
public class CtlmapInteractable : CtlmapComponent
{
    public Signal ButtonDownEvent { get; } = new();
    public Signal ButtonUpEvent { get; } = new();

    protected override void OnButtonDown() => ButtonDownEvent.Raise();

    protected override void OnButtonUp() => ButtonUpEvent.Raise();
}

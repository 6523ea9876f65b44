namespace WrackleGame;

/// <summary>Only explains.</summary>
public sealed class CtlmapInfo : CtlmapComponent
{
    protected override void OnButtonDown() { }
}

namespace WrackleGame;

/// <summary>The tool of the pole among the buildings. It hands over to that of the pole that stands on a pontoon.</summary>
public sealed class EnergyPoleCursorProperties : BuildableCursorProperties
{
    [Authored] DecorationProperties _decorationVersionCursorProperties = null!;

    public override void Activate() => FinalUpdate.RegisterEndOfFrameOneShot(ActivateDecorationCursorInstead);

    public override void UpdateCursor(CursorManager cursor) { }

    public override void DeactivateImmediately() { }

    void ActivateDecorationCursorInstead() => _decorationVersionCursorProperties.ActivateCursor(null);
}

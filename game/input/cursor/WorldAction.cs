namespace WrackleGame;

/// <summary>
/// An input action of a tool, or of what lies under the crosshair. It hears only the presses that are meant for the world.
/// </summary>
public sealed class WorldAction : CtlmapAction
{
    public WorldAction() { }

    public WorldAction(int id, TermRef description = default) : base(id, description) { }

    public override bool IsActive() => base.IsActive() && WrackleInputManager.IsMeantForWorld(ActionId);
}

namespace WrackleGame;

/// <summary>A place where drifters lie down and recover.</summary>
public sealed class Rejuvenator : BuildableExtendableBase
{
    public enum Stage { Idle = 0, Rejuvenating = 1, WaitingToStart = 2 }

    public Stage CurrentStage { get; private set; }

    public void SetCurrentStage(Stage stage) => CurrentStage = stage;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        buildable.Community.AddRejuvenator(this);
    }

    public override void Remove() => Buildable.Community.RemoveRejuvenator(this);
}

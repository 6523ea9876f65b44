namespace WrackleGame;

/// <summary>Beside a button of the drifters' developer panel: the event that it sends about the selected drifter.</summary>
public sealed class GameEventTypeDecisionComponent : Component
{
    [Authored] public GameEventType GameEventType;
}

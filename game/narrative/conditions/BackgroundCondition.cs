namespace WrackleGame;

/// <summary>Somebody with this background lives in the town, or nobody does.</summary>
public sealed class BackgroundCondition : IScenarioTriggerableCondition
{
    [Authored] DrifterAttributesEffect _background = null!;
    [Authored] bool _notInPlayerCommunity;

    public bool IsMet() => (Community.PlayerCommunity?.Agents.Exists(HasBackground) ?? false) != _notInPlayerCommunity;

    bool HasBackground(Agent drifter) => drifter.Descriptor.PastBackground == _background
        || (drifter.IsAlive && drifter.Descriptor.PresentBackground == _background);
}

/*
 * Spawns the person of the given AgentProfile on a click, and blocks the button while that person
 * already has an actor.
 */
namespace WrackleGame;

/// <summary>Puts one of the story's people into the town.</summary>
public sealed class AgentDevToolsButton : Component
{
    [Authored] Button _button = null!;
    [Authored] Label _label = null!;
    [Authored] Image _image = null!;
    [Authored] Tooltip _tooltip = null!;

    AgentProfile _actorProfile = null!;

    /// <summary>
    /// The profile is read at the click, so Initialize may run after this.
    /// </summary>
    protected override void OnCreated() => _button.Clicked.Add(() => AgentDevTools.Spawn(_actorProfile.GetDescriptor()));

    // One person can't have two bodies.
    protected override void OnLateFrame() =>
        _button.Interactable = !ActorDescriptor.TryGet<AgentDescriptor>(out var known, _actorProfile) || !known.Actor.Exists();

    public void Initialize(AgentProfile agentProfile)
    {
        (_actorProfile, SceneObject.Name) = (agentProfile, agentProfile.Name);
        _label.Text = agentProfile.Name;
        // The bearing icon goes first, then the background's; without either the override is null.
        _image.OverrideSprite = agentProfile.BearingIcon ?? agentProfile.PastBackground?.IconProperties?.Sprite;
        _tooltip.LocalizedText = agentProfile.PastBackground?.Name ?? default;
    }
}

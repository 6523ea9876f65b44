namespace WrackleGame;

/// <summary>Shows a creature's name while the player holds the key for it.</summary>
public sealed class AgentNameTag : Component
{
    [Authored] ActorBehaviour _actorBehaviour = null!;
    [Authored] SceneObject _tag = null!;
    [Authored] Label _text = null!;

    public bool IsActive() => _tag.ActiveSelf;

    protected override void OnFrame()
    {
        var isWanted = WrackleInputManager.GetButton(CtlmapConsts.Action.Show_Drifter_Names);
        if (isWanted == IsActive()) return;
        _tag.SetActive(isWanted);
        if (isWanted) _text.Text = _actorBehaviour.Name;
    }
}

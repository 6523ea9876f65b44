namespace WrackleGame;

/// <summary>An animal's name above it, while the player holds the key for names.</summary>
public sealed class NameTag : WorldInteractable
{
    [Authored] SceneObject _tag = null!;
    [Authored] Label _text = null!;

    protected override void OnFrame()
    {
        ShowNameTag(WrackleInputManager.GetButton(CtlmapConsts.Action.Show_Drifter_Names));
        if (!_tag.ActiveSelf) return;
        FaceCamera();
        ScaleToCamera();
    }

    public void ShowNameTag(bool show)
    {
        if (show == _tag.ActiveSelf) return;
        if (GetInParents<ActorBehaviour>().OrNull() is { } actor) _text.Text = actor.Name;
        _tag.SetActive(show);
    }
}

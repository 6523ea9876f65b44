namespace WrackleGame;

/// <summary>A stand on which one drifter's double poses. It keeps a figure of each gender and only changes its clothes.</summary>
public sealed class PortraitDrifter : Component
{
    public enum PortraitType { Dynamic = 0, Static = 1 }

    [Authored] PortraitType _type;

    readonly Dictionary<EGender, DrifterRig> _rigs = [];
    DrifterRig? _currentRig;
    DrifterLookProperties.Indices? _currentLook;
    bool _updateLook;

    public AgentDescriptor? CurrentAgent { get; private set; }

    protected override void OnLateFrame()
    {
        if (_updateLook && CurrentAgent is { } shown) Dress(shown);
    }

    public void Enable(AgentDescriptor descriptor, Activity activity)
    {
        var isOther = descriptor != CurrentAgent || descriptor.LookIndices != _currentLook;
        if (isOther) Show(descriptor);
        _currentRig!.UpdatePortraitActivity(descriptor, activity, forceUpdate: isOther);
        GameEventDispatcher.Dispatch(GameEventType.DrifterPortraitEnabled);
    }

    /// <summary>Goes on from a point of its clip, from 0 to 1: several who stand side by side mustn't move as one.</summary>
    public void SkipTo(float share)
    {
        var animator = _currentRig!.MeshAnimator.Animator;
        animator.Settle();
        animator.Play(animator.StateName, share);
    }

    public void Disable()
    {
        Clear();
        GameEventDispatcher.Dispatch(GameEventType.DrifterPortraitDisabled);
    }

    public void SetPortraitActivity(Activity activity)
    {
        if (CurrentAgent is { } shown) _currentRig!.UpdatePortraitActivity(shown, activity);
    }

    void Show(AgentDescriptor descriptor)
    {
        Clear();
        if (!_rigs.TryGetValue(descriptor.Gender, out var rig)) _rigs[descriptor.Gender] = rig = MakeRig(descriptor);
        (CurrentAgent, _currentRig, _currentLook) = (descriptor, rig, descriptor.LookIndices);
        rig.SceneObject.SetActive(true);
        descriptor.OnLookUpdated.Add(OnLookUpdated);
        Dress(descriptor);
    }

    DrifterRig MakeRig(AgentDescriptor descriptor)
    {
        var rig = DrifterRig.Instantiate(descriptor, Transform);
        rig.MeshAnimator.Animator.UsesUnscaledTime = true;
        // Nobody wants to be caught blinking.
        rig.EyesHandler.Enabled = _type == PortraitType.Dynamic;
        return rig;
    }

    void Dress(AgentDescriptor descriptor)
    {
        _updateLook = false;
        var isLive = _type == PortraitType.Dynamic;
        var camera = isLive ? DrifterLookCamera.DynamicPortrait : DrifterLookCamera.StaticPortrait;
        descriptor.ApplyLooksForPortrait(_currentRig!, camera, applyAlternativeLook: isLive);
        _currentRig!.SetShadows(false);
        _currentRig.SetPortraitLayer();
    }

    void Clear()
    {
        CurrentAgent?.OnLookUpdated.Remove(OnLookUpdated);
        CurrentAgent = null;
        _currentRig.OrNull()?.SceneObject.SetActive(false);
    }

    void OnLookUpdated() => _updateLook = true;
}

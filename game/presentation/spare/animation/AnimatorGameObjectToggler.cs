namespace WrackleGame;

/// <summary>Shows and hides objects as the animator on this object enters and leaves states: the fire under a pot.</summary>
public sealed class AnimatorGameObjectToggler : Component
{
    public sealed class AnimationGameObjectToggle
    {
        [Authored] public string AnimationStateName = "";
        [Authored] public SceneObject[] GameObjects = [];

        /// <summary>Whether they are active after the state is entered, and after it is left.</summary>
        [Authored] public bool OnEnter, OnExit;
    }

    [Authored] AnimationGameObjectToggle[] _animationGameObjectToggles = [];

    Animator? _animator;
    string _lastState = "";

    protected override void OnCreated() => _animator = Get<Animator>();

    protected override void OnFrame()
    {
        if (!_animator.Exists() || _animator.StateName == _lastState) return;
        Apply(_lastState, isEntered: false);
        Apply(_lastState = _animator.StateName, isEntered: true);
    }

    void Apply(string state, bool isEntered)
    {
        foreach (var toggle in _animationGameObjectToggles)
        {
            if (toggle.AnimationStateName != state) continue;
            foreach (var target in toggle.GameObjects) target.OrNull()?.SetActive(isEntered ? toggle.OnEnter : toggle.OnExit);
        }
    }
}

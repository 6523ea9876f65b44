namespace WrackleGame;

/// <summary>Now and then chooses a variation of a state by chance: a stretch, a look around.</summary>
public sealed class RandomAnimationBehaviour : StateBehaviour
{
    [Authored] RangedFloat _randomTimeInterval = new(10, 20);
    [Authored] RangedInt _randomAnimationParameterInterval;
    [Authored] string _randomAnimationParameterName = "Deviation";
    [Authored] int _defaultParameter;

    float _timer, _maxTimer;

    public override void OnStateEnter(Animator animator, ClipState state) => _maxTimer = _randomTimeInterval.ReturnRandom();

    public override void OnStateUpdate(Animator animator, ClipState state)
    {
        _timer += Clock.UnscaledDelta;
        if (_timer < _maxTimer) return;
        _timer = 0;
        animator.SetInt(_randomAnimationParameterName, _randomAnimationParameterInterval.ReturnRandom());
    }

    public override void OnStateExit(Animator animator, ClipState state) =>
        animator.SetInt(_randomAnimationParameterName, _defaultParameter);
}

/// <summary>Chooses one of six ways to stand about.</summary>
public sealed class RandomIdle : StateBehaviour
{
    public override void OnStateEnter(Animator animator, ClipState state) =>
        animator.SetInt("IdleIndex", Dice.Shared.Range(0, 6));
}

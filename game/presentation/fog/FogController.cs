/*
 * Decides which fog the LumagillGlobalFog beside it shows, by writing to that component's live
 * definition. Requests come straight to SetFogTarget, or wait in a list from which OnLateFrame
 * picks one a frame. TakeTarget then keeps the present fog as the start of a blend and reads the
 * new target. After that the target is either copied at once or blended in by the Transition
 * routine, which reads it again at each step.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Beside the fog effect: blends its live fog to that of a target, or back to the scene's default.</summary>
public sealed class FogController : Component
{
    /// <summary>
    /// Whether the blend goes on for ever, whether the target is followed afterwards, and whether switches change.
    /// </summary>
    readonly record struct Options(bool KeepTransitionActive, bool KeepFogUpdateActiveAfterBlend, bool SetFlags);

    const int WildCardFrames = 3;

    static readonly PerScene<(FogTarget? Target, Options Options)> DefaultSceneFog = new(() => default);

    readonly List<PendingFogTarget> _pendingFogTargets = [];
    /// <summary>
    /// The first is the fixed start of a blend; the second is refreshed from the target while the
    /// routine runs.
    /// </summary>
    readonly GlobalFogDefinition _previousDefinition = new(), _currentFogTargetDefinition = new();
    readonly GlobalFogDefinition _cachedDefaultSceneFogFallback = new();
    /// <summary>
    /// The counter starts full, so wishes settled in the first three late frames snap.
    /// </summary>
    int _currentPriority = -1, _pendingFTWildCardCounter = WildCardFrames;
    Options _options;
    bool _defaultSceneFogActive;

    public FogTarget? CurrentFogTarget { get; private set; }

    GlobalFogDefinition Live => Get<LumagillGlobalFog>()!.CurrentFogDefinition;

    protected override void OnStarted()
    {
        _cachedDefaultSceneFogFallback.CopyFrom(Live, true);
        // The fallback must be filled before this: with no default target set, it is what gets
        // copied back to the live fog.
        SetFogTarget(null, null, forced: true);
    }

    protected override void OnLateFrame()
    {
        PendingFogTarget? chosen = null;
        // On a tie the later wish wins: of 2, 5 and 5 the third is chosen. Anything below -1 is
        // dropped.
        foreach (var pending in _pendingFogTargets)
            if (pending.Priority >= (chosen?.Priority ?? -1)) chosen = pending;
        _pendingFogTargets.Clear();
        // A wish's own priority counts only within its frame. It goes on as 0, so a fog set
        // directly with priority 1 or more keeps it out.
        if (chosen is not null)
            SetFogTarget(chosen.TargetFogTarget, chosen.TransitionParams, forced: _pendingFTWildCardCounter > 0, priority: 0,
                keepTransitionActive: false, chosen.KeepFogUpdateActiveAfterBlend, chosen.SetFlags);
        if (_pendingFTWildCardCounter > 0) _pendingFTWildCardCounter--;
    }

    /// <summary>It shows the next time that the default fog is used.</summary>
    public static void SetDefaultSceneFog(FogTarget? sourceTarget, bool keepTransitionActive = false,
        bool keepFogUpdateActiveAfterBlend = false, bool setFlags = false)
    {
        if (sourceTarget.Exists())
            DefaultSceneFog.Value = (sourceTarget, new(keepTransitionActive, keepFogUpdateActiveAfterBlend, setFlags));
        else Log.Warning("Attempting to set the DefaultSceneFog but no target has been specified!! Ignoring");
    }

    public void SetFogTargetPending(PendingFogTarget pending) => _pendingFogTargets.Add(pending);

    /// <summary>For the next few frames pending requests snap instead of blending, as behind a fade.</summary>
    public void ActivatePendingFogTargetWildCard() => _pendingFTWildCardCounter = WildCardFrames;

    /// <summary>No target means the default fog. A negative priority always passes; any other must reach the last one.</summary>
    public void SetFogTarget(FogTarget? target, FogTargetTransitionParams? transition, bool forced, int priority = -1,
        bool keepTransitionActive = false, bool keepFogUpdateActiveAfterBlend = false, bool setFlags = false)
    {
        if (priority >= 0 && priority < _currentPriority) return;
        // A negative priority also lowers the bar: after 5 a 3 is refused, but once a -1 has
        // passed, the next 3 passes too.
        _currentPriority = priority;
        // A target that offers no definition also means the default fog, whose stored options then
        // replace the caller's.
        _defaultSceneFogActive = target.OrNull()?.GetCurrentFogDefinition() is null;
        (target, _options) = _defaultSceneFogActive
            ? DefaultSceneFog.Value
            : (target, new(keepTransitionActive, keepFogUpdateActiveAfterBlend, setFlags));
        // The options are already exchanged here, so a running blend obeys the new ones without
        // starting over.
        if (!forced && target == CurrentFogTarget) return;

        TakeTarget(target);
        // A forced fog that must go on being followed still needs the routine; its empty
        // parameters have a blend time of 0, so the first step has full weight.
        if (forced && !_options.KeepTransitionActive && !_options.KeepFogUpdateActiveAfterBlend)
            Live.CopyFrom(_currentFogTargetDefinition, _options.SetFlags);
        else StartRoutine(Transition(forced ? new() : transition ?? new()));
    }

    public void RefreshDefaultFog(FogTargetTransitionParams? transition)
    {
        if (!_defaultSceneFogActive) return;
        _options = DefaultSceneFog.Value.Options;
        TakeTarget(DefaultSceneFog.Value.Target);
        StartRoutine(Transition(transition ?? new()));
    }

    void TakeTarget(FogTarget? target)
    {
        // An older routine would go on writing to the live fog against the new one.
        StopAllRoutines();
        CurrentFogTarget = target;
        _previousDefinition.CopyFrom(Live, true);
        // CopyFrom ignores null, so this base remains when the target has nothing to offer.
        _currentFogTargetDefinition.CopyFrom(_cachedDefaultSceneFogFallback, true);
        ReadTarget();
    }

    void ReadTarget()
    {
        // If the target disappears during a blend, its last reading stays and the blend still
        // finishes.
        _currentFogTargetDefinition.CopyFrom(CurrentFogTarget.OrNull()?.GetCurrentFogDefinition(), true);
        if (_defaultSceneFogActive) _cachedDefaultSceneFogFallback.CopyFrom(_currentFogTargetDefinition, true);
    }

    IEnumerator Transition(FogTargetTransitionParams transition)
    {
        // The weight is worked out before blending, so the step with weight 1 is still drawn. A
        // linear blend of 2 seconds at 0.5 a frame gives 0.25, 0.5, 0.75 and 1.
        for (float weight = 0, seconds = 0; weight < 1 || _options.KeepTransitionActive;)
        {
            ReadTarget();
            weight = transition.WeightAfter(seconds += Clock.Delta);
            Live.BlendTo(_currentFogTargetDefinition, weight, _options.SetFlags, _previousDefinition);
            yield return null;
        }
        while (_options.KeepFogUpdateActiveAfterBlend)
        {
            ReadTarget();
            Live.CopyFrom(_currentFogTargetDefinition, _options.SetFlags);
            yield return null;
        }
    }
}

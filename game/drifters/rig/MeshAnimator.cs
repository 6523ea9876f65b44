/*
 * Copies an agent's condition into the parameters of an Animator and remembers the last state
 * written, so that UpdateAnimator touches the animator only when something differs. Initialize
 * must come first, since it finds the agent that UpdateAnimator reads. A portrait does without an
 * agent: UpdatePortraitAnimator builds a state by hand and passes it to the same SetAnimatorState.
 * ReturnAnimatorState reads the parameters back, and RestoreAnimatorState writes them and jumps to
 * a place in a clip, which is how MeshAnimatorPersistentData brings a drifter back.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Tells a figure's animator what its drifter is doing and where, whenever that has changed.</summary>
public sealed class MeshAnimator : Component
{
    public const string AttributeParameter = "Attribute";

    const string Alive = "Alive", Ashore = "Ashore", Boat = "Boat", LoopBlocker = LoopBlockerScript.Parameter;
    const string Floor = AnimatorHelper.AGENT_PARAMETER_Floor, ActivityParameter = AnimatorHelper.AGENT_PARAMETER_Activity;
    const string ActivityTrigger = AnimatorHelper.AGENT_PARAMETER_ActivityTrigger;

    [Authored] Animator _animator = null!;

    AnimationTools? _animationTools;
    DrifterGait? _gait;
    Agent? _agent;
    /// <summary>
    /// Null until the first state is written, so the first update gets through the comparison.
    /// </summary>
    AnimatorState? _lastAnimatorState;

    public Animator Animator => _animator;

    /// <summary>The bookkeeping of states that play an effect once.</summary>
    public SceneObject? ParticlePlaying { get; set; }
    public bool ParticleAlreadyPlayed { get; set; }
    public ClipState? LastState { get; set; }

    /// <summary>False during the pause between two idle variations.</summary>
    public bool RandomAnimationEnabled { get; private set; } = true;

    public bool PortraitAnimator { get; private set; }

    public void Initialize()
    {
        _agent = GetInParents<Agent>();
        _gait = Get<DrifterGait>();
        _animationTools = GetInChildren<AnimationTools>(includeInactive: true);
        _animationTools.OrNull()?.Initialize(_agent);
    }

    /// <param name="triggerActivity">The activity begins anew.</param>
    /// <param name="loopBlock">-1 leaves the loop blocker as it is.</param>
    public void UpdateAnimator(bool triggerActivity = false, int loopBlock = -1)
    {
        if (!_agent.Exists()) return;
        var state = new AnimatorState(_agent, triggerActivity, loopBlock);
        // A living drifter whose gait hasn't finished walking is shown as moving, whatever its
        // activity says. This comes before the comparison, so the end of the walk counts as a
        // change and the true activity is written then.
        if (state.Alive && _gait.Exists() && _gait.IsStillWalking) state = state with { Activity = Activity.Moving };
        if (state != _lastAnimatorState) SetAnimatorState(state);
    }

    public void SetAnimatorState(AnimatorState state)
    {
        _animator.SetBool(Alive, state.Alive);
        _animator.SetInt(Floor, (int)state.Terrain);
        // Asked of the navigator, not of the state. Without an agent, as for a portrait, null is
        // compared with the terrain and the result is false.
        _animator.SetBool(Ashore, _agent.OrNull()?.ReturnNavigator(true).Terrain == Navigator.TerrainType.VessaNavMesh);
        _animator.SetInt(Boat, state.BoatID);
        _animator.SetInt(ActivityParameter, (int)state.Activity);
        if (state.TriggerActivity) _animator.SetTrigger(ActivityTrigger);
        _animator.SetInt(AttributeParameter, state.AttributeVariation);
        if (state.LoopBlocked != -1) _animator.SetInt(LoopBlocker, state.LoopBlocked);
        // A newly written state is a new start, so an effect that plays once may play again.
        ParticleAlreadyPlayed = false;
        // Kept here and not in UpdateAnimator, so that a restored state is also what the next
        // update is compared with.
        _lastAnimatorState = state;
        _animationTools.OrNull()?.CheckForBackpack();
    }

    public void UpdatePortraitAnimator(AgentDescriptor agentDescriptor, Activity activity)
    {
        SetAnimatorState(new()
        {
            Alive = true,
            Terrain = Navigator.TerrainType.Construction,
            BoatID = AnimatorState.NoBoat,
            Activity = activity,
            AttributeVariation = agentDescriptor.AttributesVariation,
        });
        PortraitAnimator = true;
    }

    public void SetFloat(string name, float value) => _animator.SetFloat(name, value);

    public void StartAnimationCounter(float secondsToWait) => StartRoutine(PauseRandomAnimations(secondsToWait));

    /// <summary>
    /// The trigger is not read back; only lasting parameters are.
    /// </summary>
    public AnimatorState ReturnAnimatorState() => new()
    {
        Alive = _animator.GetBool(Alive),
        Terrain = (Navigator.TerrainType)_animator.GetInt(Floor),
        BoatID = _animator.GetInt(Boat),
        Activity = (Activity)_animator.GetInt(ActivityParameter),
        LoopBlocked = _animator.GetInt(LoopBlocker),
        AttributeVariation = _animator.GetInt(AttributeParameter),
    };

    public void RestoreAnimatorState(AnimatorState state, string stateName, float normalizedTime)
    {
        // The parameters go first, so that the clip starts in an animator that already agrees with
        // it and has no reason to leave it at once.
        SetAnimatorState(state);
        _animator.Play(stateName, normalizedTime);
    }

    IEnumerator PauseRandomAnimations(float seconds)
    {
        RandomAnimationEnabled = false;
        yield return Wait.Seconds(seconds);
        RandomAnimationEnabled = true;
    }
}

/*
 * Reaches the animator or animation tools of an agent or buildable through a chain of objects,
 * each of which may be missing. Three private lookups walk these chains and give null at the first
 * gap. The public methods build on them: a Try method then returns false, a length is 0, and
 * setters and listener calls do nothing. No result is kept, so each call walks the chain again.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The way from a drifter or a building to its animator. Where there is none, nothing happens.</summary>
public static class AnimatorHelper
{
    /// <summary>
    /// These are passed to the animator as plain strings, so a letter or space changed here must be
    /// changed in the animator's parameters too.
    /// </summary>
    public const string AGENT_PARAMETER_Activity = "Activity";
    public const string AGENT_PARAMETER_ActivityTrigger = "Activity Trigger";
    public const string AGENT_PARAMETER_Floor = "Floor";
    public const string AGENT_PARAMETER_TransitionTrigger = "Transition Trigger";
    public const string AGENT_PARAMETERS_SpeedMultiplier = "Speed Multiplier";

    /// <summary>
    /// The out parameter is assigned first and then tested, so it is null or unusable when the
    /// result is false.
    /// </summary>
    public static bool TryReturnAnimator(Agent? agent, [NotNullWhen(true)] out Animator? animator) =>
        (animator = AnimatorOf(agent)).Exists();

    public static bool TryReturnAnimator(Buildable? buildable, [NotNullWhen(true)] out Animator? animator) =>
        (animator = AnimatorOf(buildable)).Exists();

    public static bool TryReturnAnimationTools(Agent? agent, [NotNullWhen(true)] out AnimationTools? tools) =>
        (tools = ToolsOf(agent)).Exists();

    /// <summary>Seconds of the clip with this name; 0 when the animator has none.</summary>
    public static float ReturnAnimationLength(Animator? animator, string name) =>
        animator.OrNull()?.Table?.States.Select(state => state.Clip).FirstOrDefault(clip => clip?.Name == name)?.Length ?? 0;

    public static float ReturnAnimationLength(Agent? agent, string name) => ReturnAnimationLength(AnimatorOf(agent), name);

    /// <summary>
    /// The result is 0 when the animator or the clip is missing, so check it before dividing by it.
    /// </summary>
    public static float ReturnAnimationLength(Buildable? buildable, string name) =>
        ReturnAnimationLength(AnimatorOf(buildable), name);

    /// <summary>Seconds of one pass of what the drifter does now.</summary>
    public static float ReturnCurrentAnimatorStateLength(Agent? agent) => AnimatorOf(agent)?.StateLength ?? 0;

    public static void SetTransitionTrigger(Agent? agent) => AnimatorOf(agent)?.SetTrigger(AGENT_PARAMETER_TransitionTrigger);

    public static void SetInteger(Agent? agent, string name, int value) => AnimatorOf(agent)?.SetInt(name, value);

    public static void SetFloat(Agent? agent, string name, float value) => AnimatorOf(agent)?.SetFloat(name, value);

    public static void SetAnimatorInteger(Buildable? buildable, string name, int value) =>
        AnimatorOf(buildable)?.SetInt(name, value);

    /// <summary>
    /// A listener added while the agent has no tools is dropped without a sign, and isn't added
    /// later when they appear.
    /// </summary>
    public static void AddDirfterRigEventListener(Agent? agent, Action<DrifterRigItemEvent> listener) =>
        ToolsOf(agent)?.DrifterRigEvent.Add(listener);

    /// <summary>
    /// Looks the tools up anew, so it reaches those the agent has now, even if the listener was
    /// added to others.
    /// </summary>
    public static void RemoveDirfterRigEventListener(Agent? agent, Action<DrifterRigItemEvent> listener) =>
        ToolsOf(agent)?.DrifterRigEvent.Remove(listener);

    public static void AddDrifterRigTypeEventListener(Agent? agent, Action<DrifterRigEventType> listener) =>
        ToolsOf(agent)?.DrifterRigTypeEvent.Add(listener);

    public static void RemoveDrifterRigTypeEventListener(Agent? agent, Action<DrifterRigEventType> listener) =>
        ToolsOf(agent)?.DrifterRigTypeEvent.Remove(listener);

    /// <summary>
    /// OrNull stands after the last step too, so callers can use ?. on the result without a check
    /// of their own.
    /// </summary>
    [OnlyAlive]
    static Animator? AnimatorOf(Agent? agent) => agent.OrNull()?.DrifterRig.OrNull()?.MeshAnimator.OrNull()?.Animator.OrNull();

    [OnlyAlive]
    static Animator? AnimatorOf(Buildable? buildable) => buildable.OrNull()?.BuildableAnimator.OrNull()?.Animator.OrNull();

    /// <summary>
    /// Branches off at the rig, so tools can be found even where the mesh animator is missing.
    /// </summary>
    [OnlyAlive]
    static AnimationTools? ToolsOf(Agent? agent) => agent.OrNull()?.DrifterRig.OrNull()?.AnimationTools.OrNull();
}

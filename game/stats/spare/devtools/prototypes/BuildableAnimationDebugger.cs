/*
 * Copies authored names and values into the parameters of the Animator that GetInChildren finds,
 * at start if _applyOnStart is set, or whenever Apply is called.
 */
namespace WrackleGame;

/// <summary>Sets a building's animator as if the building were in some state, without a game.</summary>
public sealed class BuildableAnimationDebugger : Component
{
    [Authored] bool _applyOnStart = true;
    [Authored] StringBool[] _bools = [];
    [Authored] StringInt[] _ints = [];
    [Authored] StringFloat[] _floats = [];

    protected override void OnStarted()
    {
        if (_applyOnStart) Apply();
    }

    public void Apply()
    {
        // Without an animator there is nothing to set, so it warns and leaves before the loops.
        if (GetInChildren<Animator>() is not { } animator)
        {
            Log.Warning("No animator component found on this object!", this);
            return;
        }
        foreach (var entry in _bools) animator.SetBool(entry.String, entry.Bool);
        foreach (var entry in _ints) animator.SetInt(entry.String, entry.Int);
        foreach (var entry in _floats) animator.SetFloat(entry.String, entry.Float);
    }
}

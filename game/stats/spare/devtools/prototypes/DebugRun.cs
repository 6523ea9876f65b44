using System.Collections;

namespace WrackleGame;

/// <summary>For test scenes that need the game's managers: opens a fresh town beside the scene, then wakes the test.</summary>
public sealed class DebugRun : Component
{
    [Authored] string _scene = "";
    /// <summary>Inactive until the game has started.</summary>
    [Authored] SceneObject _test = null!;

    protected override void OnStarted() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        if (Session.Profile is { ActiveRun: null } profile) profile.StartDebugRun(false);
        Scenes.Load(_scene, additive: true);
        yield return Wait.For(() => !GameManager.MustAwaitGameStart);
        _test.SetActive(true);
    }
}

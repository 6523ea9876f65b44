using System.Collections;

namespace WrackleGame;

/// <summary>Runs routines for code without a scene object; they end with the scene.</summary>
public sealed class CoroutineMotor : Component
{
    static readonly PerScene<CoroutineMotor?> Current = new(() => null);

    public static CoroutineMotor Instance =>
        Current.Value.OrNull() ?? (Current.Value = new SceneObject("Coroutine Motor").Add<CoroutineMotor>());

    public static new Routine StartRoutine(IEnumerator routine) => Routines.Start(routine, Instance);

    public static void StopRoutine(Routine handle) => handle.Stop();
}

using System.Collections;

namespace WrackleGame;

public static class CoroutineRunner
{
    /// <summary>Runs a routine that could take many frames to its end before returning.</summary>
    public static void RunCoroutine(IEnumerator routine) => Routines.RunToEnd(routine);
}

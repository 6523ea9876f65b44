using System.Collections;

namespace WrackleGame;

/// <summary>Work in steps of its own, over as many frames as it takes.</summary>
public sealed class CoroutineTask(Func<IEnumerator> work, string? debugId = null) : ILoadingTask
{
    public int Weight => 1;
    public string? DebugId => debugId;

    public IEnumerator Start() => work();

    public bool Run() => throw new InvalidOperationException("Coroutine tasks must be yielded.");
}

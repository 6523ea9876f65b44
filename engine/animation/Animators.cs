namespace Keel;

/// <summary>All running animators; they move after the frame hooks and routines.</summary>
static class Animators
{
    static readonly PerProcess<List<Animator?>> Running = new(() => []);

    public static void Add(Animator animator) => Running.Value.Add(animator);

    // Its place stays until the pass is over: markers make and remove animated things.
    public static void Remove(Animator animator)
    {
        var index = Running.Value.IndexOf(animator);
        if (index >= 0) Running.Value[index] = null;
    }

    public static void Advance()
    {
        var running = Running.Value;
        // Whoever joins meanwhile, or comes back, moves from the next frame on.
        for (int i = 0, count = running.Count; i < count; i++)
        {
            if (running[i] is not { IsAlive: true } animator) continue;
            try { animator.Advance(); }
            catch (Exception error) { Log.Exception(error, animator); }
        }
        running.RemoveAll(animator => !animator.Exists());
    }
}

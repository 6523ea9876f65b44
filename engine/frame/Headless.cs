namespace Keel;

/// <summary>The game without a window and with a clock that a test turns by hand. Making one empties all slots.</summary>
public sealed class Headless : IDisposable
{
    public Headless()
    {
        StaticSlots.ResetAll();
        Workers.RunInline.Value = true;
    }

    /// <summary>One frame after the given time.</summary>
    public void Step(float seconds = 1 / 60f) => Frame.Run(seconds);

    /// <summary>As many frames as the time takes.</summary>
    public void Run(float seconds, float frame = 1 / 60f)
    {
        for (var passed = 0f; passed < seconds - frame / 2; passed += frame) Step(frame);
    }

    /// <summary>Frames until the condition holds; false when the time ran out first.</summary>
    public bool RunUntil(Func<bool> condition, float maxSeconds = 60, float frame = 1 / 60f)
    {
        for (var passed = 0f; passed < maxSeconds; passed += frame)
        {
            if (condition()) return true;
            Step(frame);
        }
        return condition();
    }

    public void Dispose()
    {
        foreach (var scene in Scenes.Loaded.ToArray()) Scenes.Unload(scene);
        Assets.UnloadAll();
        StaticSlots.ResetAll();
    }
}

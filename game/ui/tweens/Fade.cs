using System.Collections;

namespace WrackleGame;

/// <summary>Covers the whole screen with a colour and uncovers it again, so that a hard change happens unseen.</summary>
[Order(-100)]
public sealed class Fade : UiElement
{
    static readonly PerProcess<Fade?> Current = new(() => null);

    Graphic _cover = null!;
    Routine? _fade, _uncovering;

    /// <summary>The picture is about to be another one.</summary>
    public static bool IsRunning => Current.Value is { IsAlive: true, _fade.IsDone: false };

    public static bool InOut(Action? fadeInCallback, Action? fadeOutCallback) =>
        InOut(Color.Black, 1, fadeInCallback, fadeOutCallback);

    /// <summary>
    /// Covered after half the time, when the first callback comes, and clear at the end, with the second. False while another
    /// fade runs or where there is nothing to cover with: then no callback comes.
    /// </summary>
    public static bool InOut(Color color, float time, Action? fadeInCallback, Action? fadeOutCallback)
    {
        if (Current.Value is not { IsAlive: true, IsActiveAndEnabled: true } fade || fade._fade is { IsDone: false })
            return false;
        fade._fade = fade.StartRoutine(fade.FadeInOut(color, time, fadeInCallback, () =>
        {
            fade._fade = null;
            fadeOutCallback?.Invoke();
        }));
        return true;
    }

    /// <summary>For a routine of the caller's own, which waits for it. It doesn't keep other fades from starting.</summary>
    public static IEnumerator FadeInOutRoutine(Color color, float time, Action? fadeInCallback, Action? fadeOutCallback) =>
        Current.Value!.FadeInOut(color, time, fadeInCallback, fadeOutCallback);

    /// <summary>To black, where it stays.</summary>
    public static IEnumerator FadeInCoroutine(float duration) => Current.Value!.FadeCoroutine(Color.Clear, Color.Black, duration);

    public static IEnumerator FadeOutCoroutine(float duration) =>
        Current.Value!.FadeCoroutine(Color.Black, Color.Clear, duration);

    /// <summary>Clears from a colour that covered the screen until now. The player needn't wait for it.</summary>
    public static void Uncover(Color color, float time)
    {
        if (Current.Value is not { IsAlive: true, IsActiveAndEnabled: true } fade || fade._fade is { IsDone: false }) return;
        fade.Show(color, takesPointer: false);
        fade._uncovering = fade.StartRoutine(fade.FadeCoroutine(color, color with { A = 0 }, time, takesPointer: false));
    }

    protected override void OnCreated()
    {
        if (Current.Value.Exists())
        {
            (Canvas.Exists() ? Canvas.SceneObject : SceneObject).Destroy();
            return;
        }
        Current.Value = this;
        _cover = Get<Graphic>()!;
        Show(Color.Clear);
    }

    // A fade that stopped with its object is over: the next one may run.
    protected override void OnDisabled() => _fade = null;

    IEnumerator FadeInOut(Color color, float time, Action? fadeInCallback, Action? fadeOutCallback)
    {
        _uncovering?.Stop();
        var (clear, covered) = (color with { A = 0 }, color with { A = 1 });
        yield return FadeCoroutine(clear, covered, time / 2);
        yield return null;
        yield return null;
        fadeInCallback?.Invoke();
        yield return FadeCoroutine(covered, clear, time / 2);
        fadeOutCallback?.Invoke();
    }

    IEnumerator FadeCoroutine(Color from, Color to, float duration, bool takesPointer = true)
    {
        for (var time = 0f; time < duration;)
        {
            yield return null;
            time += Clock.UnscaledDelta;
            Show(Color.Lerp(from, to, time / duration), takesPointer);
        }
        Show(to, takesPointer);
    }

    void Show(Color color, bool takesPointer = true)
    {
        _cover.Color = color;
        _cover.TakesPointer = takesPointer && color.A > 0;
        _cover.Enabled = color.A > 0;
    }
}

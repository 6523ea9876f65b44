using System.Collections;

namespace WrackleGame;

/// <summary>How a new building or buoy drops into the water and bobs up again.</summary>
public sealed class PlopProperties : Asset
{
    /// <summary>The height in the world by the seconds passed.</summary>
    [Authored] Curve _movementCurve = new();

    public void Initiate(Transform moved) => Routines.Start(Plop(moved), GameManager.Instance);

    IEnumerator Plop(Transform moved)
    {
        if (_movementCurve.Keys.Count == 0) yield break;
        var length = _movementCurve.Last.Time;
        for (var time = 0f; time < length && moved.Exists();)
        {
            time = MathF.Min(length, time + GameSpeedManager.PausableUnscaledDeltaTime);
            moved.Position = moved.Position.SetY(_movementCurve.Evaluate(time));
            yield return null;
        }
    }
}

using System.Collections;

namespace WrackleGame;

/// <summary>Lights the windows of houses, one house after the other.</summary>
public sealed class Lamplighter : Component
{
    /// <summary>A house, or the parent of many.</summary>
    [Authored] SceneObject _houses = null!;
    [Authored] float _delay, _interval;

    protected override void OnEnabled() => StartRoutine(GoRound());

    IEnumerator GoRound()
    {
        var due = Clock.UnscaledNow + _delay;
        foreach (var house in _houses.GetAllInChildren<ModelView>())
        {
            while (Clock.UnscaledNow < due) yield return null;
            house.SetVariant("windows", "lit");
            due += _interval;
        }
    }
}

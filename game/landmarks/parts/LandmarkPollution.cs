/*
 * Turns a daily rate into a steady trickle: the start finds the landmark and settles the rate, and
 * the late step gives whoever stands inside the obstacle's polygon the share for the time passed.
 */
namespace WrackleGame;

/// <summary>Soils the drifters who are within its landmark's outline.</summary>
public sealed class LandmarkPollution : Component
{
    [Authored] Landmark? _landmark;
    /// <summary>For a landmark whose definition names none.</summary>
    [Authored] float _pollutionPerDay;

    protected override void OnStarted()
    {
        if (!_landmark.Exists()) _landmark = Get<Landmark>();
        Enabled = _landmark.Exists() && _landmark.IsInteractable;
        // A defined rate above 0 replaces the authored one; 0 or none leaves it.
        if (_landmark.OrNull()?.Behaviour.PollutionPerDay is > 0 and var defined) _pollutionPerDay = defined;
    }

    protected override void OnLateFrame()
    {
        if (Community.PlayerCommunity is not { } town || Clock.Delta == 0) return;
        var outline = _landmark!.Obstacle.Polygon;
        foreach (var drifter in town.Agents)
        {
            var place = drifter.Transform.Position.Vector2TopDown();
            // The bounds rule out distant drifters before the costlier polygon test.
            if (outline.Bounds.Contains(place) && outline.ReturnPointIsOverlapping(place))
                drifter.Vitals.Pollution.Increase(_pollutionPerDay / TimeManager.DayDuration * Clock.Delta);
        }
    }
}

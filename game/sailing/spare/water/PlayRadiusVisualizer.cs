/*
 * Draws a circle with a radius from the gameplay settings at start, and for MarkerRadius again at
 * each boats update.
 */
namespace WrackleGame;

/// <summary>Draws one of the town's radii as a circle on the water.</summary>
public sealed class PlayRadiusVisualizer : SceneBehaviour
{
    public enum RadiusType { Construction = 0, Map = 1, Interaction = 2, Swim = 3, MarkerRadius = 4 }

    [Authored, Limit(3)] int _points = 32;
    [Authored] RadiusType _radiusType;

    Community? _community;

    protected override void OnStarted()
    {
        // For other types this stays null, so they never subscribe.
        if (_radiusType == RadiusType.MarkerRadius) _community = Community.PlayerCommunity;
        _community?.BoatsUpdatedEvent.Add(Draw);
        Draw();
    }

    /// <summary>
    /// The negated height offsets the object's own: at Y 3 the circle gets -3.
    /// </summary>
    public void SetRadius(float radius) =>
        Get<LineRenderer>()?.SetPoints(LineRendererCircle.Circle(radius, _points, -Transform.Position.Y));

    void Draw()
    {
        if (GameSettings.Instance?.GameplaySettings is not { } settings) return;
        // MarkerRadius shows the interaction radius while the community has a boat, and otherwise
        // falls through to the swimming radius.
        SetRadius(_radiusType switch
        {
            RadiusType.Construction => settings.ConstructionRadius,
            RadiusType.Map => settings.MapRadius,
            RadiusType.Interaction => settings.InteractionRadius,
            RadiusType.MarkerRadius when _community?.HasBoat() == true => settings.InteractionRadius,
            _ => settings.SwimmingRadius,
        });
    }
}

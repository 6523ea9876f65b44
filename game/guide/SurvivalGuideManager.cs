namespace WrackleGame;

/// <summary>Publishes the guide's settings and has its panels build their index while the game loads.</summary>
public sealed class SurvivalGuideManager : SceneBehaviour
{
    static readonly PerScene<SurvivalGuideProperties?> Published = new(() => null);

    [Authored] SurvivalGuideProperties _properties = null!;
    [Authored] SurvivalGuide[] _survivalGuides = [];

    public static SurvivalGuideProperties? Properties => Published.Value;

    /// <summary>For buttons that hide where there is nothing to read.</summary>
    public static bool HasPage(ISurvivalGuideIdentifiable subject) =>
        GameManager.SurvivalGuideManager?._survivalGuides.Any(guide => guide.HasPage(subject.SurvivalGuideIdentifier)) ?? false;

    public void Initialize()
    {
        Published.Value = _properties;
        foreach (var guide in _survivalGuides) guide.Initialize(_properties);
    }
}

namespace WrackleGame;

/// <summary>While its screen is shown, the lessons window opens on its topic.</summary>
public sealed class TutorialIDProvider : Component
{
    static readonly PerScene<List<TutorialIDProvider>> EnabledProviders = new(() => []);

    [Authored] TutorialID _tutorialId;

    public static TutorialID TutorialID => EnabledProviders.Value is [.., var newest] ? newest._tutorialId : TutorialID.None;

    protected override void OnEnabled() => EnabledProviders.Value.Add(this);

    protected override void OnDisabled() => EnabledProviders.Value.Remove(this);
}

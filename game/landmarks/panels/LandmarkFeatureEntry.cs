namespace WrackleGame;

/// <summary>What a landmark is good for, in a sign and a word.</summary>
public sealed class LandmarkFeatureEntry : UiElement
{
    [Authored] Image _featureIcon = null!;
    [Authored] Label _featureText = null!;
    [Authored] Tooltip _tooltip = null!;

    public void Initialize(LandmarkFeatureProperties? feature)
    {
        SceneObject.SetActive(feature is not null);
        if (feature is null) return;
        (_featureIcon.Sprite, _featureText.Text, _tooltip.LocalizedText) =
            (feature.Icon, feature.Title.Text, feature.TooltipText);
    }
}

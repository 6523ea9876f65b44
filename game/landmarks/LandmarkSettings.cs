namespace WrackleGame;

/// <summary>What all landmarks share.</summary>
public sealed class LandmarkSettings : Asset
{
    public readonly record struct BearingIcon([field: Authored] BearingIconType Type, [field: Authored] Sprite Icon);

    [Authored] public LandmarkFeatureProperties[] LandmarkFeatureProperties = [];
    /// <summary>Of their pieces on the chart.</summary>
    [Authored] public RangedFloat MapScaling = new(0.5f, 1.5f);
    [Authored] public SceneObject? LandmarkPolygonVisual, MapMooringPointPrefab;
    [Authored] public SoundEvent? LandmarkCompletedSound;
    [Authored] BearingIcon[] _bearingIcons = [];
    [Authored] Sprite? _distressSignalBearingIcon;

    public static LandmarkSettings Instance => GameSettings.Instance!.LandmarkSettings;

    /// <summary>On the compass, for somebody who has a quest to give.</summary>
    public Sprite? DistressSignalBearingIcon => _distressSignalBearingIcon;

    public Sprite? ReturnBearingIcon(BearingIconType type)
    {
        if (type == BearingIconType.None) return null;
        foreach (var entry in _bearingIcons)
            if (entry.Type == type) return entry.Icon;
        Log.Error($"No BearingIcon has been add to LandmarkSettings for BearingIconType '{type}'", this);
        return null;
    }

    public LandmarkFeatureProperties? ReturnLandmarkFeatureProperty(LandmarkFeature feature) =>
        Array.Find(LandmarkFeatureProperties, properties => properties.Feature == feature);
}

/// <summary>How the player is told what a landmark is good for.</summary>
public sealed class LandmarkFeatureProperties : Asset
{
    [Authored] public LandmarkFeature Feature;
    [Authored] public TermRef Title, TooltipText;
    [Authored] public Sprite Icon = null!;
}

namespace WrackleGame;

/// <summary>The light of the hour, in the colours of the region in which the town lies. The weather's own comes on top.</summary>
public sealed class CircadianVisuals : Component
{
    /// <summary>All that follows the hour in one kind of region.</summary>
    public sealed class Settings
    {
        [Authored] WorldRegionType _region;
        [Authored] PollutionLevels _pollutionLevel;
        [Authored] CircadianLighting[] _lights = [];
        [Authored(Default = "day_and_night")] SkyCycle _skybox = null!;
        [Authored] CircadianEnvironmentColors? _environmentColors;
        [Authored] MaterialBlender[] _materials = [];
        [Authored] VolumeBlender? _volume;

        public WorldRegionType Region => _region;
        public PollutionLevels PollutionLevel => _pollutionLevel;

        public void Enable()
        {
            _volume?.Enable();
            foreach (var material in _materials) material.Enable();
        }

        public void Disable() => _volume?.Disable();

        public void Blend(float blendProgress)
        {
            foreach (var light in _lights) light.Blend(blendProgress);
            _skybox.Blender.Blend(blendProgress);
            _environmentColors?.Blend(blendProgress);
            foreach (var material in _materials) material.Blend(blendProgress);
            _volume?.Blend(blendProgress);
        }
    }

    /// <summary>In a second. A town that sleeps speeds through nightfall and dawn, which shall still be seen.</summary>
    const float FastestChange = 0.15f;

    [Authored] Settings? _mapSettings;
    /// <summary>The first also serves where there is no region.</summary>
    [Authored] Settings[] _worldSettings = [];

    Settings? _activeSettings;
    float _blendProgress;

    /// <summary>For showrooms: this value instead of the game's hour.</summary>
    public float? DebugBlendProgress { get; set; }

    public IReadOnlyList<Settings> WorldSettings => _worldSettings;

    float DayNightBlend => DebugBlendProgress ?? GameManager.TimeManager?.ReturnDayNightBlend() ?? 1;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.MapActivated, ActivateMapSettings);
        GameEventDispatcher.AddListener(GameEventType.MapDeactivated, ActivateWorldSettings);
        GameEventDispatcher.AddListener(GameEventType.RegionEntered, OnRegionEntered);
        GameEventDispatcher.AddListener(GameEventType.RegionReentered, OnRegionEntered);
    }

    protected override void OnLateFrame()
    {
        // Asking for the region enters it, which the story must hear: so not before the game has started.
        if (_activeSettings is not null)
            TryBlendVisuals(DebugBlendProgress
                ?? Numbers.MoveTowards(_blendProgress, DayNightBlend, FastestChange * Clock.UnscaledDelta));
        else if (!GameManager.MustAwaitGameStart) ActivateWorldSettings(null);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.MapActivated, ActivateMapSettings);
        GameEventDispatcher.RemoveListener(GameEventType.MapDeactivated, ActivateWorldSettings);
        GameEventDispatcher.RemoveListener(GameEventType.RegionEntered, OnRegionEntered);
        GameEventDispatcher.RemoveListener(GameEventType.RegionReentered, OnRegionEntered);
    }

    public void ActivateSettings(WorldRegionType region, PollutionLevels pollutionLevel) =>
        ActivateSettings(GetSettings(region, pollutionLevel));

    public void ActivateSettings(Settings? settings)
    {
        if (settings != _activeSettings)
        {
            _activeSettings?.Disable();
            _activeSettings = settings;
            settings?.Enable();
        }
        BlendVisuals(DayNightBlend);
    }

    public Settings? GetSettings(WorldRegionType regionType, PollutionLevels pollutionLevel)
    {
        if (Array.Find(_worldSettings, set => set.Region == regionType && set.PollutionLevel == pollutionLevel) is { } found)
            return found;
        if (_worldSettings is not [var first, ..])
        {
            Log.Error("'World Settings' have not been setup on DayNightCycle prefab (Script: CircadianVisuals)", this);
            return null;
        }
        Log.Warning($"No 'World Settings' found for region '{regionType}' Falling back on settings for region '{first.Region}' "
            + $"with pollution level '{first.PollutionLevel}' (first in the list).", this);
        return first;
    }

    public void BlendVisuals(float blendProgress)
    {
        _blendProgress = blendProgress;
        if (_activeSettings is null) Log.Error("DayNightCycle (CircadianVisuals) has no active settings!", this);
        else _activeSettings.Blend(blendProgress);
    }

    public bool TryBlendVisuals(float blendProgress)
    {
        if (blendProgress.Near(_blendProgress)) return false;
        BlendVisuals(blendProgress);
        return true;
    }

    void ActivateWorldSettings(GameEvent? gameEvent)
    {
        if (WorldManager.TryReturnCurrentRegion(out var region)) ActivateSettings(region.Type, region.PollutionLevel);
        else if (_activeSettings is null || _activeSettings == _mapSettings) ActivateSettings(_worldSettings.FirstOrDefault());
    }

    /// <summary>A town that was saved on the open chart gets to its water after the load.</summary>
    void OnRegionEntered(GameEvent? gameEvent)
    {
        if (_activeSettings is not null && WorldMapManager.WorldMap is not { IsOpen: true }) ActivateWorldSettings(null);
    }

    void ActivateMapSettings(GameEvent? gameEvent) => ActivateSettings(_mapSettings ?? _activeSettings);
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The numbers that the rules of sailing and town life read: radii, speeds, energy costs.</summary>
public sealed partial class GameplaySettings : Asset
{
    [Authored] Difficulty[] _difficultyPresets = [];
    [Authored] int _constructionRadius = 150;
    [Authored] int _mapRadius = 1000;
    [Authored] int _interactionRadius = 300;
    [Authored] int _destructionRadius = 500;
    [Authored] int _swimmingRadius = 150;
    [Authored] float _unitsPerNode = 100;
    [Authored] float _spawnRadiusDeviation = 30;
    [Authored] float _fogOfWarRegionMargin = 100;
    [Authored] float _slowdownThreshold = 100;
    [Authored] float _slowedDownMultiplier = 0.25f;
    [Authored] float _researchTimePerItem = 10;
    [Authored(Default = "book")] ItemProperties _studyItem = null!;
    [Authored] float _studyTimePerItem = 500;
    [Authored] float _studyExperiencePerItem = 500;
    [Authored] public Producer.ContinuousMode WorkshopContinuousMode = Producer.ContinuousMode.Multiple;
    [Authored] float _nextBiomeEnergyCost = 10000;
    [Authored] GameSpeedSettings[] _gameSpeedSettings = [];
    [Authored] WorldPhysicsProperties _worldPhysics = new();
    [Authored] TerrainProperties? _terrainProperties;

    public IReadOnlyList<Difficulty> DifficultyPresets => _difficultyPresets;

    /// <summary>Building and the town's own look-ups work within it.</summary>
    public int ConstructionRadius => _constructionRadius;
    public int MapRadius => _mapRadius;

    /// <summary>How far boats go.</summary>
    public int InteractionRadius => _interactionRadius;
    public int DestructionRadius => _destructionRadius;

    /// <summary>How far drifters swim.</summary>
    public int SwimmingRadius => _swimmingRadius;
    public WorldPhysicsProperties WorldPhysics => _worldPhysics;
    public TerrainProperties? TerrainProperties => _terrainProperties;
    public float UnitsPerNode => _unitsPerNode;
    public float SpawnRadiusDeviation => _spawnRadiusDeviation;
    public float FogOfWarRegionMargin => _fogOfWarRegionMargin;
    public float SlowdownThreshold => _slowdownThreshold;
    public float SlowedDownMultiplier => _slowedDownMultiplier;
    public float ResearchTimePerItem => _researchTimePerItem;
    public ItemProperties StudyItem => _studyItem;
    public float StudyTimePerItem => _studyTimePerItem;
    public float StudyExperiencePerItem => _studyExperiencePerItem;

    static GameplaySettings? Installed => GameSettings.Installed?.GameplaySettings;

    public static float ReturnConstructionRadius() => Installed?.ConstructionRadius ?? float.NaN;
    public static float ReturnSwimmingRadius() => Installed?.SwimmingRadius ?? float.NaN;
    public static float ReturnInteractionRadius() => Installed?.InteractionRadius ?? float.NaN;
    public static float ReturnNextBiomeEnergyCost() => Installed?._nextBiomeEnergyCost ?? 10000;

    /// <summary>The first entry that serves the speed.</summary>
    public static GameSpeedSettings? GetGameSpeedSettings(GameSpeed speed)
    {
        if (Installed is not { } settings)
        {
            Log.Exception(new InvalidOperationException("GameplaySettings have not been initialized yet"));
            return null;
        }
        var found = Array.Find(settings._gameSpeedSettings, entry => entry.GameSpeeds.Contains(speed));
        if (found is null) Log.Exception(new InvalidOperationException($"No settings found for GameSpeed: {speed}."));
        return found;
    }
}

/// <summary>How fast time, water and physics run at some of the game speeds.</summary>
public sealed class GameSpeedSettings
{
    [Authored] GameSpeed[] _gameSpeeds = [];
    [Authored] float _gameplayTimeScale;
    [Authored] float _waterTimeScale;
    [Authored] string _icon = "";
    [Authored] SoundEvent? _selectedEvent;

    public IReadOnlyList<GameSpeed> GameSpeeds => _gameSpeeds;
    public float GameplayTimeScale => _gameplayTimeScale;
    public float WaterTimeScale => _waterTimeScale;
    public string Icon => _icon;
    public SoundEvent? SelectedEvent => _selectedEvent;
}

namespace WrackleGame;

/// <summary>The root of the authored settings: one asset for each subject. The game reads them and never changes them.</summary>
public sealed class GameSettings : Asset
{
    static readonly PerProcess<GameSettings?> Current = new(() => null);

    [Authored] GameplaySettings _gameplaySettings = null!;
    [Authored] SessionSettings _sessionSettings = null!;
    [Authored] WorldProperties _worldSettings = null!;
    [Authored] BuildableSettings _buildableSettings = null!;
    [Authored] BoatSettings _boatSettings = null!;
    [Authored] ProjectSettings _projectSettings = null!;
    [Authored] AudioSettings _audioSettings = null!;
    [Authored] UISettings _uISettings = null!;
    [Authored] FXSettings _fXSettings = null!;
    [Authored] DataSettings _dataSettings = null!;
    [Authored] ItemSettings _itemSettings = null!;
    [Authored] LandmarkSettings _landmarkSettings = null!;
    [Authored] CursorSettings _cursorSettings = null!;
    [Authored] AgentSettings _agentSettings = null!;
    [Authored] TechTree _techTree = null!;
    [Authored] WeatherSettings _weatherSettings = null!;
    [Authored] float _pokeForce = 2.5f;

    public GameplaySettings GameplaySettings => _gameplaySettings;
    public SessionSettings SessionSettings => _sessionSettings;
    public WorldProperties WorldSettings => _worldSettings;
    public BuildableSettings BuildableSettings => _buildableSettings;
    public BoatSettings BoatSettings => _boatSettings;
    public ProjectSettings ProjectSettings => _projectSettings;
    public AudioSettings AudioSettings => _audioSettings;
    public UISettings UISettings => _uISettings;
    public FXSettings FXSettings => _fXSettings;
    public DataSettings DataSettings => _dataSettings;
    public ItemSettings ItemSettings => _itemSettings;
    public LandmarkSettings LandmarkSettings => _landmarkSettings;
    public CursorSettings CursorSettings => _cursorSettings;
    public AgentSettings AgentSettings => _agentSettings;
    public TechTree TechTree => _techTree;
    public WeatherSettings WeatherSettings => _weatherSettings;

    /// <summary>How hard the pointer pushes a floating thing.</summary>
    public float PokeForce => _pokeForce;

    public static GameSettings? Instance
    {
        get
        {
            if (Current.Value is null)
                Log.Exception(new InvalidOperationException("GameSettings were not provisioned by GameManager."));
            return Current.Value;
        }
    }

    /// <summary>The installed root, without a complaint when there is none.</summary>
    internal static GameSettings? Installed => Current.Value;

    public static void SetInstance(GameSettings settings) => Current.Value = settings;

    public static WorldProperties? ReturnWorldSettings() => Installed?.WorldSettings;
}

using System.Collections;

namespace WrackleGame;

public enum LandmarkFeature { None, Villagers, Research, AbandonedTown, Water, Animals, Oil, TheEnd }

/// <summary>One kind of landmark. Every place that has one works on a copy, which remembers what happened there.</summary>
public abstract partial class LandmarkBehaviour : PersistentProperties, ILandmarkBehaviourProvider, ITooltipProvider
{
    const float CLEARANCE_BUFFER = 10;

    [Authored] TermRef _name;
    [Authored] public TermRef Description;
    [Authored] Landmark _landmarkPrefab = null!;
    [Authored] LandmarkFeature _primaryLandmarkFeature;
    [Authored] Sprite? _uiIcon;
    [Authored] public SceneObject? MapPrefab;
    [Authored] public WorldMapScoutingId ScoutingId;
    [Authored] Sprite? _bearingIcon;
    /// <summary>For a drifter who is within its outline.</summary>
    [Authored] float _pollutionPerDay;

    bool _isScouted;

    /// <summary>With whatever set the change off.</summary>
    public Signal<LandmarkBehaviour, object> UpdatedEvent { get; } = new();

    public bool RequiresScouting { get; protected set; }
    public bool IsInteracting { get; private set; }
    public bool IsPanelOpen { get; set; }

    /// <summary>The player has looked at it, so it is no news when it comes into sight again.</summary>
    public bool WasSelected { get; set; }

    /// <summary>The town has been near enough to see it.</summary>
    public bool WasInSight { get; set; }

    public Agent? Actor { get; private set; }

    /// <summary>Of a <see cref="GeneratedLandmark"/>, once it has appeared.</summary>
    public int? Seed { get; set; }

    public override Types Type => Types.LandmarkBehaviour;

    /// <summary>The definition that this is a copy of.</summary>
    public LandmarkBehaviour? Prefab => Original as LandmarkBehaviour;

    public new string Name => _name.Text;
    public TermRef NameTerm => _name;
    public string EditorName => base.Name;
    public Sprite? UIIcon => _uiIcon;
    public LandmarkFeature PrimaryLandmarkFeature => _primaryLandmarkFeature;
    public float PollutionPerDay => _pollutionPerDay;
    public Landmark LandmarkPrefab => _landmarkPrefab.TryGet<LandmarkLayout>(out var layout) ? layout.Apply() : _landmarkPrefab;
    public float Radius => LandmarkPrefab.ScoutRadius;
    public bool IsScouted => !RequiresScouting || _isScouted;

    /// <summary>In a story, only the story decides where somebody waits.</summary>
    public bool SpawnsEnabled =>
        WorldManager.GameMode != GameMode.Narrative || !ReturnHasLandmarkActionReference<LandmarkActionRescue>();

    public LandmarkBehaviour ReturnInstance() => this.Copy();

    public virtual void Initialize() => UpdatedEvent.Clear();

    /// <summary>After a load, before the landmark is in the scene.</summary>
    public virtual void Restore(LandmarkPersistentData landmarkPersistentData) => Seed = landmarkPersistentData.Seed;

    public abstract bool RequiresPersistence();

    public void SetScouted()
    {
        _isScouted = true;
        UpdatedEvent.Raise(this, this);
    }

    public string GetTooltip(TooltipBuilder tooltipBuilder) => Name;

    public LandmarkBehaviour ReturnLandmarkBehaviour(Vector3 worldPosition) => this;

    public LandmarkBehaviour ReturnLandmarkBehaviour(WorldRegionType regionType) => this;

    public bool ReturnIsLandmarkBehaviour(LandmarkBehaviour? behaviour) => behaviour?._landmarkPrefab == _landmarkPrefab;

    public virtual bool ReturnHasLandmarkActionReference<T>() where T : LandmarkAction => false;

    /// <summary>A filter must hold all that the landmark offers; an empty one takes whatever offers anything.</summary>
    public bool ReturnMatchesScoutingFilter(WorldMapScoutingId filter) =>
        ScoutingId != WorldMapScoutingId.None && (filter == WorldMapScoutingId.None || filter.HasFlag(ScoutingId));

    public int ReturnMooringPointCount() => Landmark.OrNull()?.MooringPoints.Length ?? ReturnMooringPoints().Length;

    public LandmarkMooringPoint? ReturnMooringPoint() =>
        LandmarkPrefab.GetInChildren<LandmarkMooringPoint>(includeInactive: true);

    public MooringPointBase[] ReturnMooringPoints() => [.. LandmarkPrefab.GetAllInChildren<MooringPointBase>()];

    public virtual bool ReturnIsActive() => false;

    public virtual float ReturnProgress() => 0;

    public virtual bool ReturnIsCompleted() => false;

    public virtual bool ReturnIsInteractable() => false;

    public virtual Sprite? ReturnBearingIcon() => _bearingIcon;

    public float ReturnClearanceRadius() => LandmarkPrefab.ReturnClearanceRadius() + CLEARANCE_BUFFER;

    public Polygon ReturnLandmarkPrefabPolygon() => LandmarkPrefab.Footprint;

    public void CountItems(InventoryAuditor auditor) => CountItems(auditor, LandmarkPrefab);

    public abstract void CountItems(InventoryAuditor auditor, Landmark landmark);

    /// <summary>True when the drifter now waits for the player to select it or the landmark.</summary>
    public bool Interact(Agent agent)
    {
        if (!IsInteracting)
        {
            (IsInteracting, Actor) = (true, agent);
            Landmark!.StartRoutine(AwaitSelection(agent));
            return true;
        }
        if (!Actor.Exists() || IsPanelOpen) return false;
        BeginInteraction();
        IsPanelOpen = true;
        return false;
    }

    public virtual void EndInteraction() => (Actor, IsInteracting) = (null, false);

    protected abstract void BeginInteraction();

    IEnumerator AwaitSelection(Agent agent)
    {
        while (Selector.Selection != agent.SelectionLink && !IsSelected()) yield return null;
        BeginInteraction();
    }
}

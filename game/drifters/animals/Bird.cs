namespace WrackleGame;

/// <summary>
/// A gull. It lives in a bird house, fetches debris for its food, and leaves when it has done without for too long.
/// </summary>
public sealed partial class Bird : ActorBehaviour, IPersistentReference, ISelectable, ITooltipProvider,
    IOutlineRenderControllerProvider
{
    /// <summary>Saves store the numbers.</summary>
    public enum BirdState
    {
        Idle = 0, Sleeping = 1, WaitingForFood = 2, Eating = 3, GettingItem = 5, ReturningItem = 6, GoingToBirdhouse = 7,
        PerchingAround = 8, LeavingWorld = 9, CirclingTown = 10, PerchedOnBirdhouse = 12,
    }

    const float LeavingHeight = 20, LeavingMargin = 20;

    [Authored] Inventory _inventory = null!;
    [Authored] BirdMovement _birdMovement = null!;
    [Authored] SelectionLink _selectionLink = null!;
    [Authored] SelectionCollider _selectionCollider = null!;
    [Authored] WorldIconHandler _worldIconHandler = null!;
    [Authored] OutlineRendererComponent _outlineRenderer = null!;
    [Authored] OutlineRenderController _outlineController = null!;
    [Authored] bool _canBeRescued = true;

    public BirdDescriptor Descriptor { get; private set; } = null!;
    public BirdState State { get; private set; }

    /// <summary>It has eaten since the last day's end.</summary>
    public bool IsFed { get; private set; }

    /// <summary>The days that it will still put up with having no home or, once it has one, no food.</summary>
    public int Happiness { get; private set; }

    public Vector3 OutsideWorldTarget { get; private set; }
    public int PersistentIndex { get; set; } = -1;

    public Inventory Inventory => _inventory;
    public bool CanBeRescued => _canBeRescued;
    public BirdProperties Properties => Descriptor.Properties;
    public override PanelID PanelID => PanelID.AnimalPanel;
    public override string Name => Descriptor.Name;
    public ObjectType ObjectType => ObjectType.Bird;
    public OutlineRenderController? OutlineController => _outlineController;

    /// <summary>This is its last day, unless things get better.</summary>
    public bool IsLeaving => Happiness == 0;

    public int HappinessMaxValue =>
        BirdHouse.Exists() ? Properties.CyclesAllowedWithoutFood : Properties.CyclesAllowedWithoutHousing;

    /// <summary>The sign of what its happiness hangs on.</summary>
    public Sprite? HappinessIcon => BirdHouse.Exists() ? Properties.FoodIcon : Properties.HousingIcon;

    static AgentSettings Icons => GameSettings.Instance!.AgentSettings;

    protected override void OnDestroyed() => Community?.Birds.Remove(this);

    public void Initialize(BirdDescriptor descriptor, Community community, BirdPersistentData? persistentData)
    {
        Descriptor = descriptor;
        SceneObject.Name = descriptor.Name;
        Happiness = HappinessMaxValue;
        _inventory.Initialize(_inventory.InventoryType);
        _inventory.GetOrAddSubInventory(SubInventoryType.Storage, 1);
        _birdMovement.Initialize();
        InitializeSelection();
        GameEventDispatcher.AddListener(GameEventType.DayEnded, EndCycle);
        GameEventDispatcher.AddListener(GameEventType.BuildablePlaced, OnBuildablePlaced);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, WorldStoppedMoving);
        JoinCommunity(community, showNotification: persistentData is null, restored: persistentData is not null);
        persistentData?.Inventory?.Restore(_inventory);
    }

    public void JoinCommunity(Community? community, bool showNotification, bool restored)
    {
        if (community is null) return;
        community.AddBird(this, showNotification);
        if (restored) return;
        if (IsInPlayerCommunity())
        {
            ChangeState(BirdState.PerchingAround);
            TryJoinBirdhouse();
        }
        else
        {
            LeaveBirdHouse();
            ChangeState(BirdState.Idle);
        }
        UpdateHomelessIcon();
    }

    public override void Rescue(Project? rescueProject, Boat? rescueBoat)
    {
        JoinCommunity(Community.PlayerCommunity, showNotification: true, restored: false);
        BirdEvent.Dispatch(GameEventType.BirdRescue, this);
    }

    public void AskToFreeBird()
    {
        var question = GameSettings.Instance!.UISettings.FreeSeagullDialogProperties;
        PopUpDialog.Instance?.TryOpenPopUpDialog(question, Properties.FreeQuestion.Text.Replace("%NAME%", Name), isAgreed =>
        {
            if (isAgreed && this.Exists()) SetFree();
        });
    }

    public void SetFree()
    {
        if (!IsInPlayerCommunity()) return;
        LeaveBirdHouse();
        Community.RemoveBird(this);
        Happiness = 0;
        var distance = GameplaySettings.ReturnInteractionRadius() + LeavingMargin;
        var (sin, cos) = MathF.SinCos(Dice.Shared.Range(0, MathF.Tau));
        OutsideWorldTarget = new(sin * distance, LeavingHeight, cos * distance);
        ChangeState(BirdState.LeavingWorld);
        NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.SeagullLeftNotification, SceneObject,
            ObjectType.Bird);
    }

    /// <summary>A gull often stands before the sign that says what its cote lacks.</summary>
    public string GetTooltip(TooltipBuilder tooltipBuilder) => $"{Name}\n{ReturnTaskDescription().Text}";

    public IconProperties? ReturnStateIcon() => State switch
    {
        BirdState.Sleeping => Icons.SeagullSleepingIconProperties,
        BirdState.WaitingForFood => Icons.SeagullHungryIconProperties,
        BirdState.Eating => Icons.SeagullEatingIconProperties,
        BirdState.GettingItem or BirdState.ReturningItem => Icons.SeagullSalvagingIconProperties,
        BirdState.GoingToBirdhouse => Icons.SeagullMovingIconProperties,
        _ => Icons.SeagullIdleIconProperties,
    };

    public IconProperties? ReturnHappinessIcon() =>
        Happiness < 1 ? Icons.SeagullUnhappyIconProperties
        : Happiness < HappinessMaxValue ? Icons.SeagullNormalIconProperties
        : Icons.SeagullHappyIconProperties;

    public TermRef ReturnTaskDescription() =>
        Properties.StateDescriptions.GetValueOrDefault(State, Properties.IdleStateDescription);

    void EndCycle(GameEvent? gameEvent)
    {
        if (!IsInPlayerCommunity()) return;
        if (BirdHouse.Exists() && IsFed) SetHappiness(HappinessMaxValue);
        else if (IsLeaving) SetFree();
        else SetHappiness(Happiness - 1);
        IsFed = false;
    }

    void SetHappiness(int happiness)
    {
        Happiness = happiness;
        BirdEvent.Dispatch(GameEventType.BirdVitalsUpdated, this);
    }

    void UpdateHomelessIcon()
    {
        if (IsInPlayerCommunity() && !BirdHouse.Exists()) _worldIconHandler.AddIcon(Properties.HomelessIcon);
        else _worldIconHandler.RemoveIcon(Properties.HomelessIcon);
    }

    void InitializeSelection()
    {
        _selectionCollider.Initialize(SceneObject);
        _selectionLink.SetObjectToSelect(SceneObject, ObjectType.Bird);
        _selectionLink.OnSelected.Add(OnSelected);
        _selectionLink.OnDeselected.Add(OnDeselected);
        _selectionLink.OnCursorStay.Add(OnUnderCursor);
        _selectionLink.OnShowTooltip.Add(OnShowTooltip);
    }

    void OnSelected(bool playSelectionSound) => GameManager.UIManager?.DisplayPanel(this);

    void OnDeselected()
    {
        GameManager.UIManager?.CloseDrifterPanel();
        _outlineRenderer.ResetHighlightOutline();
    }

    void OnUnderCursor() => CursorManager.SetCursorState(IsInPlayerCommunity() ? CursorState.Select : CursorState.Rescue);

    void OnShowTooltip()
    {
        if (IsInPlayerCommunity()) TooltipPanel.ShowTooltip(this, true);
    }
}

public sealed class BirdEvent(GameEventType eventType, Bird bird) : ActorEvent(bird.Descriptor, eventType)
{
    public Bird Bird => bird;

    public static void Dispatch(GameEventType eventType, Bird bird) => new BirdEvent(eventType, bird).Dispatch();
}

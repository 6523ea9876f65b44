/*
 * Identifies announcements by number for the event bus. Listeners register with
 * GameEventDispatcher for one value, and a GameEvent payload carries that value in its EventType
 * when it is dispatched. GenericGameEvent payloads are built with None and get their real value in
 * ReturnInstance, just before the dispatch, so None marks a payload that nobody has filled yet.
 * The numbers rise down the list in blocks by subject, with gaps between them, and a new member
 * needs a number of its own that no stored data uses.
 */
namespace WrackleGame;

/// <summary>What can be announced on the bus. Content and saves store the numbers: none may change or be used again.</summary>
public enum GameEventType
{
    // Session, loading, camera zoom, survival guide, saving, panels
    None = 0,
    /// <summary>
    /// SessionEventType counts separately: 1 means SessionEnd there and SessionInitialized here, so
    /// a stored number can be read only together with its enum.
    /// </summary>
    SessionInitialized = 1,
    /// <summary>
    /// SceneBehaviour and SceneUIBehaviour components that disabled themselves at creation are
    /// enabled by this event, and FinalUpdate raises its game-start one-shots on it. Actions from
    /// RegisterPlayResumedOneShot are then queued during the dispatch and run late in the frame,
    /// after the woken components have had their turn.
    /// </summary>
    GameStart = 2,
    /// <summary>
    /// Numbers are written out because C# gives an unnumbered member the previous value plus one.
    /// Inserted above this line, such a member would become 3 as well; that compiles without an
    /// error, and listeners could not tell the two apart.
    /// </summary>
    UIClick = 3,
    GameSpeedChange = 4,
    NewGameStart = 5,
    StorageLow = 6,
    /// <summary>
    /// Keeps 7 taken, so that a new member isn't given a number which old content or saves may
    /// still hold.
    /// </summary>
    DEPRECATED_SaveFilesUpdated = 7,
    LoadingUpdateProgress = 8,
    LoadingUpdateLabel = 9,
    LoadingCompleted = 10,
    CameraMaxZoom = 11,
    CameraMinZoom = 12,
    UpdateAllObstacles = 13,
    /// <summary>
    /// The page travels as text in a StringEvent. StringEvent.Dispatch normally reuses one shared
    /// payload, so a listener that needs the page later must keep Data and not the event: the next
    /// dispatch overwrites both Data and EventType.
    /// </summary>
    SurvivalGuidePageOpened = 14,
    SurvivalGuidePageTriggered = 15,
    SurvivalGuidePageClosed = 16,
    SurvivalGuideCategoryOpened = 17,
    SurvivalGuidePageEntrySelected = 18,
    AsyncSaveStarted = 19,
    AsyncSaveCompleted = 20,
    OverlayUpdate = 21,
    GameStartedLoading = 22,
    ActiveInputUpdated = 23,
    NotificationsUpdated = 24,
    UglyTownReached = 25,
    NewGameStartDelayed = 26,
    NewGamePanelClosed = 27,
    PanelOpened = 28,
    GameEnd = 29,
    Feedback = 30,
    StoryManagerStart = 31,
    PathfindingNodeUpdated = 32,

    // UI
    UIScaleSettingChanged = 50,
    UIStateChanged = 51,
    UIFlagsUpdated = 52,
    PanelClosed = 53,
    DrifterPortraitEnabled = 54,
    DrifterPortraitDisabled = 55,
    UIBlockersUpdated = 56,

    // Community inventory
    CommunityInventoryUpdated = 70,

    // Buildables
    BuildableBuilt = 100,
    BuildableSalvaged = 101,
    BuildablePlaced = 102,
    HouseFinished = 103,
    HouseDeconstructed = 104,
    BuildableUpgraded = 105,
    WeightTierUpdated = 106,
    ShowBuildGridSettingUpdated = 107,
    BuildableMenuToggled = 108,
    BuildableSelectedInBuildMenu = 109,
    TownWeightUpdated = 110,
    /// <summary>Its salvage or its upgrade was called off, and it works again.</summary>
    BuildableKept = 111,
    /// <summary>Also when somebody sets to work on it, or an order to build it is called off.</summary>
    BuildPhaseUpdated = 113,

    // Constructions, decorations, selection, modules
    ConstructionAddedToCommunity = 150,
    ConstructionRemovedFromCommunity = 151,
    DecorationAddedToCommunity = 152,
    DecorationRemovedFromCommunity = 153,
    DecorationSelected = 154,
    BuildableSelected = 155,
    WorkshopSelected = 156,
    WeightTierHeavy = 157,
    BuildableDeselected = 158,
    DecorationBuilt = 159,
    DecorationRemoved = 160,
    RemoveDecorationToolEnabled = 161,
    RemoveDecorationToolDisabled = 162,
    DecorationPlaced = 163,
    DecorationSelectedInBuildMenu = 164,
    ModuleActivated = 170,

    // Construction graph
    ConstructionGraphUpdated = 199,

    // Drifters and birds
    AgentSpawn = 200,
    AgentRescue = 201,
    AgentDeath = 202,
    AgentStartProject = 203,
    AgentNeedLow = 204,
    AgentAddedToPlayerCommunity = 205,
    AgentRemovedFromPlayerCommunity = 206,
    /// <summary>
    /// 207 has no name here. A gap alone doesn't prove that a number is absent from stored content
    /// and saves, so check them before using one.
    /// </summary>
    AgentStartAssignment = 208,
    AgentFinishAssignment = 209,
    /// <summary>
    /// Birds have values of their own beside those of the drifters. Registration is for one value
    /// at a time, so code that follows all arrivals needs this one as well as
    /// AgentAddedToPlayerCommunity, 205.
    /// </summary>
    BirdAddedToCommunity = 210,
    BirdRemovedFromCommunity = 211,
    BirdRescue = 212,
    AgentAssignmentUpdated = 213,
    AgentHouseUpdated = 214,
    BirdHouseUpdated = 215,
    VitalsUpdated = 216,
    AgentPortraitGenerated = 217,
    BirdVitalsUpdated = 218,

    // Wrackle
    WrackleSpawn = 300,
    WrackleSalvage = 301,
    WrackleItemSpawn = 302,
    WrackleItemSalvage = 303,
    WrackleHover = 304,

    // Production
    ProducerItemProduced = 400,
    ProducerItemConsumed = 401,
    ProducerFuelConsumed = 402,
    ProducerItemQueued = 403,
    ProducerPriorityChange = 404,
    ProducerOrderChanged = 405,

    // Townheart, world map, world tiles, regions, scouting
    TownheartMove = 500,
    TownheartMoved = 501,
    WorldMapStartedMoving = 503,
    WorldMapStoppedMoving = 504,
    /// <summary>The town has sailed a stretch on the open chart. The scene follows when the chart closes.</summary>
    WorldMapMoved = 505,
    MapPathStateUpdated = 506,
    MapActivated = 508,
    MapDeactivated = 509,
    CompassBearingTargetUpdate = 510,
    WorldTileAdded = 511,
    WorldTileRemoved = 512,
    DeactivateCompassBearingTarget = 513,
    RegionEntered = 514,
    RegionReentered = 515,
    RevealSpawner = 530,
    PointOfInterestSpawned = 531,
    TerraformerSpawned = 532,
    TerraformerRemoved = 533,
    TransitionedToMapView = 540,
    TransitionedFromMapView = 541,
    ScoutRegion = 550,
    RegionScouted = 551,

    // Items
    NewItemDiscovered = 600,
    /// <summary>
    /// Holds 601 in the same way as 7 is held above. Removing it would raise no error when a stored
    /// 601 is cast, since C# enums accept undeclared numbers; the value would just match no name.
    /// </summary>
    Deprecated_ItemConsumed = 601,
    ItemSalvaged = 602,
    ItemFilterUpdated = 603,
    ItemFarmed = 604,
    /// <summary>
    /// Two letters longer than ItemSalvaged, 602, but a separate value: a listener to one hears
    /// nothing of the other.
    /// </summary>
    ItemSalvagered = 605,
    ItemsProduced = 606,
    /// <summary>It has left the town for good, but nobody ate it and no recipe used it.</summary>
    ItemGivenUp = 607,
    ItemResourceLimitUpdated = 620,
    StoredItemTaken = 630,

    // Salvage markers
    MarkerPlaced = 700,
    MarkerManuallyRemoved = 701,
    MarkerDestroyed = 702,
    MarkerFinished = 703,

    // Landmarks
    LandmarkNotificationInitialize = 800,
    LandmarkNotificationIdle = 801,
    LandmarkNotificationUpdate = 802,
    LandmarkNotificationWorking = 803,
    LandmarkNotificationDestroy = 804,
    LandmarkInteractable = 805,
    LandmarkActionSalvageInteractable = 806,
    LandmarkActionRescueInteractable = 807,
    LandmarkActionAnimalRescueInteractable = 808,
    LandmarkActionRevealMapInteractable = 809,
    LandmarkActionQuestInteraction = 810,
    LandmarkActionCompleted = 811,
    LandmarkSelected = 812,
    LandmarkDeselected = 813,
    LandmarkSpawned = 814,
    LandmarkDisposed = 815,

    // Research and unlockables
    ResearchPointsUpdated = 900,
    ResearchStarted = 901,
    ResearchFinished = 902,
    ResearchCancelled = 903,
    ResearchStationBuilt = 904,
    ResearchStationStart = 905,
    ResearchStationStop = 906,
    ResearchProgressPointsUpdated = 907,
    TechTreeOpened = 908,
    UnlockableUnlocked = 990,

    // Days and day-time
    DayStarted = 999,
    /// <summary>
    /// The group starts at 999, below its round number, so a test for 1000 and above would miss
    /// DayStarted. Compare with the names, not with ranges.
    /// </summary>
    DayEnded = 1000,
    DaytimeStarted = 1001,
    NighttimeStarted = 1002,

    // Energy
    EnergyGridsUpdated = 1100,
    EnergyGridEfficiencyUpdated = 1101,
    EnergyGridConnectionAdded = 1102,
    EnergyGridConnectionRemoved = 1103,
    EnergyProduced = 1104,
    EnergyConsumed = 1105,
    EnergyBuildableBuilt = 1106,

    // Save files
    SaveAdded = 1200,
    SaveRemoved = 1201,
    SaveOverwritten = 1202,
    SavesMigrated = 1203,

    // Guide and quest-log pages
    OpenSurvivalGuidePage = 1300,
    OpenQuestLogPage = 1310,

    // Drifter actions
    AgentActionRecipeProduced = 1400,
    AgentActionSalvagedSalvagerItem = 1401,
    AgentActionSalvagedLandmarkItem = 1402,
    AgentActionSalvagedMarkerItem = 1403,
    AgentActionCompositionAdded = 1404,
    AgentActionCompositionRemoved = 1405,
    AgentActionItemHauled = 1406,
    AgentActionStartedWorking = 1407,
    AgentActionStoppedWorking = 1408,
    AgentActionResearched = 1409,
    AgentActionGeneratedEnergy = 1410,

    // Morale debugging
    AgentMoraleDebug_Add = 1500,
    AgentMoraleDebug_Remove = 1501,

    // Quests and tutorial
    QuestObjectiveUpdated = 1600,
    QuestUpdated = 1601,
    QuestCompleted = 1602,
    TutorialUpdated = 1603,
    TutorialPanelPopup = 1604,
    TutorialNotification = 1605,
    QuestStarted = 1606,
    QuestAbandoned = 1607,
    QuestFailed = 1608,
    QuestTracked = 1609,
    CompletedQuestsUpdated = 1610,
    FailedQuestsUpdated = 1611,

    // Dialogue
    DialogueStartRequest = 1700,
    StartDialogueCompleted = 1701,
    DialogueBranchConditionsTriggered = 1702,
    DialogueEnded = 1703,
    /// <summary>
    /// Started is 1704 and Ended is 1703: the order of the numbers says nothing about the order in
    /// which events happen.
    /// </summary>
    DialogueStarted = 1704,
    DialogueResponse = 1705,

    // Camera
    CameraReset = 1800,
    ManualCameraMovement = 1801,
    ManualCameraRotation = 1802,
    ManualCameraZoom = 1803,

    // Narrative and the ending
    NarrativeStart = 1900,
    NarrativeFinish = 1901,
    LaunchSpaceship = 1980,
    LaunchedSpaceship = 1981,
    ActivateOzoneShield = 1990,

    // Drifter needs, experience, panels, radio messages
    DiseasesUpdated = 2019,
    PollutionUpdated = 2020,
    /// <summary>
    /// Drifter events are spread over several blocks: AgentSpawn is 200, AgentActionRecipeProduced
    /// 1400 and this one 2021. Code that wants them all has to name them, because a range would
    /// also take in others, such as the radio messages from 2047 on.
    /// </summary>
    AgentTerrainChanged = 2021,
    AgentAteNoFood = 2022,
    AgentAteFood = 2023,
    AgentDrankDrink = 2024,
    AgentDrankNoDrink = 2025,
    AgentExperienceGained = 2026,
    AgentLevelGained = 2027,
    AgentSleptInHouse = 2028,
    AgentSleptOnGround = 2029,
    AgentAttributeLeveled = 2030,
    AgentVitalProjectsUpdated = 2031,
    AgentMedicated = 2032,
    CommunityExperienceUpdated = 2033,
    AgentMoraleUpdate = 2034,
    AgentMessageUpdated = 2035,
    AgentAttributeInfo = 2036,
    AgentAssignmentInfo = 2037,
    AgentFullscreenPanelRefresh = 2038,
    AgentPick = 2039,
    DrifterDutiesPanelOpened = 2040,
    DrifterExpertisePanelOpened = 2041,
    AgentPollutionThresholdReached = 2042,
    AgentDietInfo = 2043,
    AgentDietUpdated = 2044,
    AgentSelected = 2045,
    AgentDeselected = 2046,
    RadioMessageReceived = 2047,
    RadioMessageRead = 2048,
    RadioMessageTimedOut = 2049,
    RadioMessageManagerStateUpdated = 2050,
    RadioMessageManagerReceiving = 2051,

    // Actors
    ActorSpawn = 2500,
    ActorRescue = 2501,
    ActorDeath = 2502,

    // Manual power and morale effects
    ManualPowerGenerationStarted = 3000,
    ManualPowerGenerationStopped = 3001,
    MoraleEffectActivated = 3002,
    MoraleEffectDeactivated = 3003,

    // Run settings and weather
    DietVitalModeUpdated = 4000,
    ProducerBalancingUpdated = 4001,
    WeatherSampleUpdate = 4100,
    WeatherActivated = 4101,
    /// <summary>
    /// The place of an unnumbered member would decide its value: 4103 right after this line, but
    /// 10000 at the end of the enum. Moving it later would change what stored numbers mean.
    /// </summary>
    WeatherDeactivated = 4102,

    // Developer tools
    DevTools_UpdateResourceVisuals = 9999,
}

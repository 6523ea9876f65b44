namespace WrackleGame;

/// <summary>The panels by number; authored data and triggers hold these.</summary>
public enum PanelID
{
    None = -1,
    SurvivalGuide = 0,
    DailyReportPanel = 1,
    TechTreePanel = 2,
    AssignmentPanel = 3,
    ResourceManagementPanel = 4,
    ExpertisePanel = 5,
    GameplaySettingsPanel = 6,
    AudioSettingsPanel = 7,
    VideoSettingsPanel = 8,
    ControlMappingPanel = 9,
    MarkerPanel = 10,
    AgentPanel = 11,
    AnimalPanel = 12,
    BuildablePanel = 13,
    LandmarkPanel = 14,
    MarkerOrderPanel = 15,
    BuildableCreation = 16,
    GameMenu = 17,
    OrderPanel = 18,
    TutorialPanel = 19,
    /// <summary>Closes only itself.</summary>
    DialoguePanel = 20,
    TownNamingPanel = 21,
    DietPanel = 22,
    QuestCompletePanel = 23,
    EnergyGridOverview = 24,
    DecorationCreation = 25,
    DecorationPanel = 26,
    RadioMessagePanel = 27,
    ModulePanel = 38,
    QuestLogPanel = 39,
    ArchitectExit = 200,
    ArchitectBuildableCreation = 201,
    ArchitectBottomBar = 202,
    Achievement = 251,
    Feedback = 252,
    GameStart = 253,
    GameOver = 254,
    Fullscreen = 255,
    GameEnd = 256,
}

public enum PanelContainerExclusivity
{
    None = 0,
    /// <summary>Opening it closes every other window.</summary>
    Exclusive = 1,
    /// <summary>Opening it closes the panels it lists.</summary>
    ExcludePanels = 2,
}

public enum PanelContainerState { Closed = 0, Opening = 1, Open = 2, Closing = 3 }

public enum PanelContainerTween { None = 0, Position = 1, Scale = 2 }

/// <summary>What open windows forbid a player with a gamepad.</summary>
[Flags]
public enum PanelContainerFlags
{
    None = 0,
    BlockCursorContext = 1,
    BlockCameraInput = 2,
    BlockDPadInput = 4,
    BlockDrifterOverview = 8,
    BlockNotificationHandler = 16,
    RestrictUINavigation = 32,
    BlockGameSpeed = 64,
    ExemptGameSpeed = 65536,
}

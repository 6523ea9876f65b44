using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Each window of a late town opens and closes by its button, by its key and with a gamepad.</summary>
public sealed class WaysInTests : IDisposable
{
    /// <summary>The gamepad's way is a button, and the entry of the menu that it opens.</summary>
    static readonly (PanelID Panel, string? Button, Key? Key, PadButton Pad, string? Entry)[] Ways =
    [
        (PanelID.BuildableCreation, "Tools/Build", Key.B, PadButton.Down, null),
        (PanelID.DecorationCreation, "Tools/Decorate", Key.J, PadButton.Left, null),
        (PanelID.MarkerOrderPanel, "Tools/Buoys", Key.V, PadButton.Up, "open_markers"),
        (PanelID.TechTreePanel, "Gauges/Research", Key.T, PadButton.Up, "open_research"),
        (PanelID.EnergyGridOverview, "Gauges/Energy", null, PadButton.LeftShoulder, "energy_overlay"),
        (PanelID.AssignmentPanel, "Books/Drifters", Key.O, PadButton.Up, "open_duties"),
        (PanelID.ExpertisePanel, null, null, PadButton.Up, "open_expertise"),
        (PanelID.DietPanel, null, null, PadButton.Up, "open_diets"),
        (PanelID.OrderPanel, null, null, PadButton.Up, "open_orders"),
        (PanelID.ResourceManagementPanel, "Books/Limits", Key.U, PadButton.Up, "open_limits"),
        (PanelID.QuestLogPanel, "Books/Quests", Key.L, PadButton.Up, "open_quests"),
        (PanelID.DailyReportPanel, "Books/Report", Key.K, PadButton.Up, "open_report"),
        (PanelID.SurvivalGuide, "Books/Guide", Key.F1, PadButton.Up, "open_guide"),
        (PanelID.TutorialPanel, "Books/Lessons", Key.F2, PadButton.Up, "open_lessons"),
        (PanelID.GameMenu, "HUD_Sticky/CornerMenu", Key.Escape, PadButton.Start, null),
    ];

    readonly Voyage _voyage = new(new(From: LateSaveTests.Save));
    readonly List<string> _faults = [];

    public WaysInTests()
    {
        GameSpeedManager.ToggleGameSpeedZero();
        Wait();
    }

    Headless Game => _voyage.Game;

    static UIManager UI => GameManager.UIManager!;

    public void Dispose()
    {
        _voyage.Dispose();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.Empty(_voyage.Errors);
    }

    [Fact]
    public void With_mouse_and_keys()
    {
        foreach (var (panel, button, key, _, _) in Ways)
        {
            if (key is { } letter) Try(panel, $"{key} twice", () => Game.Tap(letter), () => Game.Tap(letter));
            if (button is null) continue;
            Try(panel, "its button and Escape", () => Press(button), () => Game.Tap(Key.Escape));
            if (panel is PanelID.BuildableCreation or PanelID.DecorationCreation or PanelID.MarkerOrderPanel
                or PanelID.EnergyGridOverview or PanelID.GameMenu)
                Try(panel, "its button twice", () => Press(button), () => Press(button));
            else Try(panel, "its button and its cross", () => Press(button), () => Press("Title/Close"));
        }
    }

    [Fact]
    public void The_drifters_key_closes_their_window_on_whichever_page_it_stands()
    {
        foreach (var page in new[] { PanelID.ExpertisePanel, PanelID.DietPanel })
            Try(page, "the window's key", () =>
            {
                Game.Tap(Key.O);
                Wait();
                UI.DisplayPanel(page);
            }, () => Game.Tap(Key.O));
    }

    [Fact]
    public void From_other_panels()
    {
        (PanelID Panel, string Owner, string[] Buttons)[] ways =
        [
            (PanelID.AssignmentPanel, "drifter", ["Tabs/Actions", "Buttons/Duties"]),
            (PanelID.ExpertisePanel, "drifter", ["Tabs/Actions", "Buttons/Expertise"]),
            (PanelID.DietPanel, "drifter", ["Tabs/Hunger", "Page/Diet"]),
            (PanelID.TutorialPanel, "drifter", ["Tabs/Morale", "Title/Lesson"]),
            (PanelID.TutorialPanel, "", ["Gauges/Research", "Title/Help"]),
            (PanelID.TutorialPanel, "", ["Gauges/Energy", "Title/Help"]),
            (PanelID.TutorialPanel, "", ["Books/Drifters", "Title/Help"]),
            (PanelID.SurvivalGuide, "kitchen", ["Tools/Guide"]),
            (PanelID.TechTreePanel, "research_station", ["Research/Open"]),
            (PanelID.DecorationCreation, "field", ["Garden/Plant"]),
            (PanelID.OrderPanel, "", ["Books/Drifters", "Content/Orders"]),
            (PanelID.ExpertisePanel, "", ["Books/Drifters", "Tabs/Expertise"]),
            (PanelID.DietPanel, "", ["Books/Drifters", "Tabs/Diets"]),
            (PanelID.AgentPanel, "", ["Filters/Morale", "overview_portrait"]),
            (PanelID.LandmarkPanel, "", ["landmark_disc/Disc"]),
        ];
        var town = Community.PlayerCommunity!;
        foreach (var (panel, owner, buttons) in ways)
        {
            if (owner == "drifter") Selector.Select(town.Agents[0].SelectionLink);
            else if (town.Buildables.Find(building => building.Properties.AssetName == owner) is { } building)
                Selector.Select(building.SceneObject, ObjectType.Buildable, playSelectionSound: false);
            Try(panel, $"{owner} {buttons[^1]} and Escape", () => Array.ForEach(buttons, Press), () => Leave(panel));
        }

        void Leave(PanelID panel)
        {
            Game.Tap(Key.Escape);
            if (panel != PanelID.DecorationCreation) return;
            // The panel of the field lies beside the drawer.
            Wait();
            Game.Tap(Key.Escape);
        }
    }

    [Fact]
    public void With_a_gamepad()
    {
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
        Push(PadButton.Guide);
        foreach (var (panel, _, _, button, entry) in Ways)
            Try(panel, "the gamepad", () => Choose(button, entry), () => Push(PadButton.East));
    }

    [Fact]
    public void Windows_open_over_the_chart_with_their_keys_and_what_belongs_to_the_town_does_not()
    {
        Game.Tap(Key.M);
        Game.Run(1, frame: 0.1f);
        foreach (var (panel, key) in new[]
        {
            (PanelID.QuestLogPanel, Key.L), (PanelID.SurvivalGuide, Key.F1), (PanelID.TutorialPanel, Key.F2),
            (PanelID.TechTreePanel, Key.T), (PanelID.AssignmentPanel, Key.O), (PanelID.ResourceManagementPanel, Key.U),
            (PanelID.DailyReportPanel, Key.K),
        })
            Try(panel, $"{key} twice, over the chart", () => Game.Tap(key), () => Game.Tap(key));
        foreach (var key in new[] { Key.V, Key.B, Key.Digit7 }) Game.Tap(key);
        Game.Run(1, frame: 0.1f);
        var map = WorldMapManager.WorldMap!;
        Assert.Equal((true, false), (map.IsOpen, UI.IsPanelOpen(PanelID.BuildableCreation)));
        Assert.Same(map.MovementCursorProperties, GameManager.CursorManager!.Properties);
    }

    [Fact]
    public void A_lesson_over_the_chart_closes_with_Escape_and_leaves_the_chart_open()
    {
        Game.Tap(Key.M);
        Game.Run(1, frame: 0.1f);
        Try(PanelID.TutorialPanel, "Escape", () => UI.DisplayPanel(PanelID.TutorialPanel), () => Game.Tap(Key.Escape));
        Assert.True(WorldMapManager.WorldMap!.IsOpen);
    }

    void Try(PanelID panel, string way, Action open, Action close)
    {
        open();
        Wait();
        if (!UI.IsPanelOpen(panel)) _faults.Add($"{panel} doesn't open with {way}");
        else
        {
            close();
            Wait();
            if (WrackleInputManager.IsAtButtons) _faults.Add($"{UI.OpenPanels[^1].ID} is open after {panel} with {way}");
        }
        Selector.DeselectAll();
        UI.CloseAllPanels();
        Wait();
    }

    void Press(string path)
    {
        Wait();
        var control = Selectable.All.FirstOrDefault(one => ReadableScreen.PathOf(one).EndsWith(path, StringComparison.Ordinal));
        Assert.True(control.Exists(), $"There is no {path}");
        control.GetInParents<ScrollView>().OrNull()?.Reveal(control.RectTransform);
        Game.Click(control);
    }

    void Choose(PadButton button, string? entry)
    {
        Push(button);
        if (entry is null) return;
        for (var i = 0; i < 12 && EventSystem.Current!.Selected!.Get<ActionTrigger>()!.Action!.Name != entry; i++)
            Push(PadButton.Down);
        Push(PadButton.South);
    }

    void Push(PadButton button)
    {
        Game.Tap(button);
        Wait();
    }

    /// <summary>Somebody may have a word to say about the window that has opened, which moves when he has done.</summary>
    void Wait()
    {
        Game.Run(0.1f, frame: 0.1f);
        Game.Hear();
        Game.Run(0.4f, frame: 0.1f);
    }
}

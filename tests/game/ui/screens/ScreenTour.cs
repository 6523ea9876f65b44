using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Shows every screen there is, one after the other, and stops at each with its name.</summary>
sealed class ScreenTour(Headless game, Action<string> stop)
{
    /// <summary>Only the story opens and closes these, and the architect has a tour of his own.</summary>
    static readonly PanelID[] NoWindows =
    [
        PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel, PanelID.ArchitectBottomBar, PanelID.ArchitectBuildableCreation,
    ];

    public HashSet<PanelID> Seen { get; } = [];

    static UIManager UI => GameManager.UIManager!;

    public void ThroughTheTown()
    {
        if (GameSpeedManager.GameSpeed != GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        Show("town");
        foreach (var id in Enum.GetValues<PanelID>().Except(NoWindows).Where(id => UI.CanDisplayPanel(id)))
            if (UI.DisplayPanel(id)) LeafThroughWindow($"{id}");
        ThroughSelections();
        if (Community.PlayerCommunity!.Buildables.Exists(building => building.Properties.AssetName == "drawing_office"))
            ThroughArchitectMode();
        ThroughTheChart();
    }

    public void ThroughTheMainMenu()
    {
        Show("main menu");
        LeafThroughMenus("main menu", Scenes.FindFirst<MainMenu>()!);
    }

    /// <summary>From the main menu: the rules, the heart and the crew.</summary>
    public void ThroughANewGame()
    {
        Scenes.FindFirst<GameSetupPanel>(includeInactive: true)!.Activate(new());
        Settle();
        game.Click(Selectable.All.Single(control => control.Name == "FreePlay"));
        var onward = Selectable.All.Single(control => control.Name == "Onward");
        game.Click(onward);
        Show("difficulty");
        Settle();
        game.Click(onward);
        game.RunUntil(() => !LoadingScreen.IsLoading);
        game.Run(1, frame: 0.1f);
        Show("heart");
        game.Click(Selectable.All.Single(control => control.Name == "Choose"));
        Show("crew");
    }

    /// <summary>One of each kind of building, site, decoration, landmark, buoy and inhabitant.</summary>
    void ThroughSelections()
    {
        var links = SelectionLink.SelectionLinks.Where(link => link.IsActiveAndEnabled && link.IsSelectable);
        foreach (var link in links.DistinctBy(KindOf).ToList())
        {
            Selector.Select(link);
            LeafThroughWindow(KindOf(link));
        }
    }

    /// <summary>The long lists: every page of the guide, every node of the tech tree and every question.</summary>
    public void ThroughTheBooks()
    {
        UI.DisplayPanel(PanelID.SurvivalGuide);
        Settle();
        foreach (var page in Guides.Guide.Categories.SelectMany(category => category.SubPages).Cast<Page>())
        {
            Guides.Guide.Select(page.ID, addToStack: true);
            game.Step(0);
            stop($"guide, {page.ID}");
        }
        UI.DisplayPanel(PanelID.TechTreePanel);
        Settle();
        var tree = Scenes.FindFirst<TechTreePanel>()!;
        foreach (var node in tree.Nodes)
        {
            tree.SelectNode(node);
            game.Step(0);
            stop($"tech tree, {node.Name}");
        }
        UI.CloseAllPanels();
        foreach (var question in Assets.All<DialogProperties>())
        {
            // Whoever asks fills in the variables, or brings the whole message.
            if (question.CharacterLimit > 0) PopUpDialog.Instance!.TryPopUpInput(question, "");
            else PopUpDialog.Instance!.TryOpenPopUpDialog(question, Regex.Replace(question.ReturnMessage(), @"%\w+%|^$", "some"));
            Show(question.Name);
            PopUpDialog.Instance.ClosePopUp();
        }
    }

    /// <summary>A buoy taken up while a panel and the drawer are open, and the menu of touch mode.</summary>
    public void ThroughTheTouchControls(Fingers fingers)
    {
        UI.DisplayPanel(PanelID.BuildableCreation);
        UI.DisplayPanel(Community.PlayerCommunity!.Buildables[0]);
        Show("panel and drawer");
        fingers.TakeBuoy();
        Show("buoy in hand");
        fingers.PutToolAway();
        fingers.Tap("town");
        Show("town's menu");
    }

    /// <summary>The HUD has its cross and its quick menus then.</summary>
    public void ThroughTheGamepadMenus()
    {
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
        game.Tap(PadButton.Guide);
        Show("gamepad");
        foreach (var button in new[] { PadButton.Up, PadButton.Right, PadButton.LeftShoulder })
        {
            game.Tap(button);
            Show($"gamepad, {button}");
            game.Tap(PadButton.East);
            Settle();
        }
    }

    void Show(string name)
    {
        Settle();
        stop(name);
    }

    void ThroughArchitectMode()
    {
        UI.DisplayPanel(PanelID.ArchitectBottomBar);
        Show("architect");
        Scenes.FindFirst<ArchitectBottomBar>()!.Apply();
        Settle();
    }

    void ThroughTheChart()
    {
        GameManager.WorldMapManager!.OpenMap();
        game.Run(1, frame: 0.1f);
        Show("chart");
        Assert.True(GameManager.WorldMapManager.TryCloseMap());
        game.Run(1, frame: 0.1f);
    }

    void LeafThroughWindow(string name)
    {
        Settle();
        if (UI.OpenPanels.FindLast(open => open.ID != PanelID.Achievement) is { } window)
        {
            LeafThrough(name, window);
            LeafThroughMenus(name, window);
        }
        Selector.DeselectAll();
        UI.CloseAllPanels();
        Settle();
    }

    void LeafThroughMenus(string name, Component menu)
    {
        foreach (var window in menu.GetAllInChildren<PauseMenuWindow>(includeInactive: true))
        {
            // The one for saving wouldn't open in a town without a name.
            window.SceneObject.SetActive(true);
            Settle();
            LeafThrough($"{name}, {window.Name}", window);
            window.Disable();
        }
    }

    /// <summary>Every tab, also those that only a tab brings to light.</summary>
    void LeafThrough(string name, Component window)
    {
        stop(name);
        HashSet<Selectable> seen = [];
        while (window.GetAllInChildren<Selectable>().FindLast(control => IsTab(control) && !seen.Contains(control)) is { } tab)
        {
            seen.Add(tab);
            if (tab is Toggle { IsOn: true } or TabGroupButton { IsSelectedTab: true }) continue;
            if (tab is Toggle toggle) toggle.IsOn = true;
            else (tab as Button).OrNull()?.Click();
            game.Step(0.1f);
            stop($"{name}, {tab.Name} {tab.Transform.SiblingIndex}");
        }
    }

    static bool IsTab(Selectable control) => control.IsInteractable()
        && (control.Transform.Parent!.SceneObject.Name == "Tabs" || control.Name is "lesson_tab" or "quest_log_entry");

    static string KindOf(SelectionLink link)
    {
        var thing = link.ObjectToSelect!;
        if (thing.Get<Buildable>() is { } building) return $"{building.Properties.AssetName} {building.BuildPhase}";
        return link.Type is ObjectType.Agent or ObjectType.CommunityMember or ObjectType.Bird
            ? $"{link.Type}"
            : $"{link.Type} {thing.Name}";
    }

    /// <summary>Somebody may have a word to say about the window that has opened.</summary>
    void Settle()
    {
        game.Run(0.3f, frame: 0.1f);
        if (GameManager.UIManager is not { } ui) return;
        Seen.UnionWith(ui.OpenPanels.Select(open => open.ID));
        if (!ui.IsPanelOpen(PanelID.DialoguePanel)) return;
        stop("talk");
        game.Hear();
        game.Run(0.3f, frame: 0.1f);
    }
}

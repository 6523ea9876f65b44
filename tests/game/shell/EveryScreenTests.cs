using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever has only a gamepad sees on every screen where he is, and gets to everything there.</summary>
public sealed class EveryScreenTests : SaveTest
{
    readonly List<string> _faults = [];

    void Press(PadButton button)
    {
        Devices.Post(new PadButtonEvent(1, button, true));
        Devices.Post(new PadButtonEvent(1, button, false));
        Game.Step();
        Game.Run(0.3f);
    }

    static void SetScale(float scale)
    {
        Screen.Set(new(1280, 800));
        Settings.Instance!.GraphicsPlayerData.UIScale = scale;
    }

    void TakeGamepad()
    {
        Devices.Post(new PadConnected(1, "Pad", GamepadModel.XboxOne));
        Press(PadButton.West);
    }

    void Check(string screen, Component window)
    {
        _faults.AddRange(ReadableScreen.Faults().Select(fault => $"{screen}: {fault}"));
        if (EventSystem.Current!.Selected is not { IsAlive: true } selected || selected.Get<Selectable>() is not { } start)
        {
            _faults.Add($"{screen}: nothing is selected");
            return;
        }
        if (!start.Transform.IsChildOf(window.Transform)) _faults.Add($"{screen}: '{start.Name}' is selected, outside");
        if (start.TargetGraphic is not Image { HasRing: true })
            _faults.Add($"{screen}: '{start.Name}' doesn't show that it is selected");

        var reached = Inspector.Reach(start);
        foreach (var control in window.GetAllInChildren<Selectable>())
            if (control.IsInteractable() && control.Navigation.Mode != NavigationMode.None && !reached.Contains(control)
                && control.Get<CtlmapButton>() is not { Interactable: true, ActionImage.IsActiveAndEnabled: true })
                _faults.Add($"{screen}: no way leads to '{control.Transform.Parent!.SceneObject.Name}/{control.Name}'");
        foreach (var control in reached)
            if (!control.Transform.IsChildOf(window.Transform)) _faults.Add($"{screen}: the way leads out, to '{control.Name}'");
        // Of an index and its page one is enough: the other follows the selection.
        if (window.GetAllInChildren<ScrollView>().Exists(list => list.CanScroll(1))
            && window.GetAllInChildren<ScrollRectAxisScroller>().Count == 0)
            _faults.Add($"{screen}: the right stick scrolls no list");
    }

    /// <summary>All pages of the window, which then closes with the gamepad's own button.</summary>
    void CheckWindow(PauseMenuWindow window)
    {
        window.Enable();
        Game.Run(0.3f);
        var tabs = window.GetAllInChildren<TabGroupButton>();
        Check(window.Name, window);
        for (var i = 1; i < tabs.Count; i++)
        {
            Press(PadButton.RightShoulder);
            Check($"{window.Name}, {tabs[i].Name}", window);
        }
        Press(PadButton.East);
        if (window.SceneObject.ActiveSelf) _faults.Add($"{window.Name}: stays open");
    }

    [Theory]
    [InlineData(0.85f)]
    [InlineData(1.3f)]
    public void Of_the_main_menu(float interfaceScale)
    {
        SetScale(interfaceScale);
        StartTown();
        Load(() => Profile.EndRun());
        TakeGamepad();
        var menu = Scenes.FindFirst<MainMenu>()!;
        Check("Main menu", menu);
        foreach (var window in menu.GetAllInChildren<PauseMenuWindow>(includeInactive: true)) CheckWindow(window);
        Check("Main menu again", menu);
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    Panel Open(PanelID id)
    {
        GameManager.UIManager!.DisplayPanel(id);
        Game.Run(0.5f);
        return GameManager.UIManager.TryGetPanel(id, out var panel)
            ? panel
            : throw new InvalidOperationException($"There is no {id}");
    }

    [Theory]
    [InlineData(0.85f)]
    [InlineData(1.3f)]
    public void Of_the_game(float interfaceScale)
    {
        SetScale(interfaceScale);
        // Only a town without a name can be asked for one.
        StartGame();
        TakeGamepad();
        // Panels that need something to show, a building or a drifter, refuse to open without it.
        var ui = GameManager.UIManager!;
        foreach (var id in ui.AllPanels.Select(panel => panel.ID).Where(id => ui.CanDisplayPanel(id)).ToArray())
        {
            // Only a fade, behind which the town goes.
            if (id == PanelID.GameEnd) continue;
            // Only a talk opens and closes it.
            if (id == PanelID.DialoguePanel) continue;
            // No window: the stick goes on steering the crosshair, and each button has one of the pad's.
            if (id == PanelID.ArchitectBottomBar) continue;
            Check($"{id}", Open(id));
            ui.ClosePanel(id);
            Game.Run(0.5f);
        }
        Assert.True(Run.SetCommunityName("Reef"));
        Pass();
        var menu = Open(PanelID.GameMenu);
        Check("Game menu", menu);
        foreach (var window in menu.GetAllInChildren<PauseMenuWindow>(includeInactive: true)) CheckWindow(window);
        Check("Game menu again", menu);
        foreach (var question in new[] { "external_link", "save_name" })
        {
            var properties = Assets.Get<DialogProperties>(question);
            if (properties.CharacterLimit > 0) PopUpDialog.Instance!.TryPopUpInput(properties, "");
            else PopUpDialog.Instance!.TryOpenPopUpDialog(properties);
            Game.Run(0.3f);
            Check(question, PopUpDialog.Instance!);
            PopUpDialog.Instance!.ClosePopUp();
            Game.Run(0.3f);
        }
        Check("Game menu after questions", menu);
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }
}

/*
 * Plays the town at random: GiveAnOrder draws one action by weight and runs it, and StepBack,
 * called again and again, leads back from whatever state that left behind. Most actions press a
 * named button or select something, then let Fiddle work random controls and UseTool click with
 * the tool that this put in hand. What is open and in hand is read anew from the game at each
 * step, because any press may open a dialog, start a load or end the town. The choices come from
 * the one dice, so their order decides what happens next.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Gives any order that the screen offers, with or without sense, and leaves half of them unfinished. It knows no panel: it
/// presses what it finds there, so whatever is added to the game is tried too.
/// </summary>
sealed partial class CarelessPlayer(Headless game, Dice dice, ScreenHands screen, Action<string> tell) : Adviser
{
    readonly ToolHands _tools = new(game);

    /// <summary>Any order may end in a load or in the menu.</summary>
    public static bool IsInTown => GameManager.Initialized && !LoadingScreen.IsLoading && Construction.Townheart.Exists();

    /// <summary>
    /// Null outside the town as well as with an empty hand, so the loops that ask for a tool also
    /// end once a load or the menu begins.
    /// </summary>
    static CursorProperties? Tool => IsInTown ? GameManager.CursorManager!.Properties : null;

    static WorldMap Chart => WorldMapManager.WorldMap!;

    public void GiveAnOrder()
    {
        // The weights add up to 114, and a draw falls into the first span that holds it: 0 to 15
        // is Build, 16 to 20 is Decorate. An order is thus as likely as its share, Build about one
        // time in seven.
        var order = dice.PickByWeight<Action>((16, Build), (5, Decorate), (14, MeddleWithBuilding), (14, Disturb),
            (8, MeddleWithSomethingElse), (6, WorkALandmark), (5, DropBuoy), (6, OpenAWindow), (5, Rearrange), (3, Sail),
            (2, PressAnything), (6, FendForTheTown),
            (2, KillSomebody), (3, RearrangeAtNightfall), (10, CallOffAnOrder), (3, ChangeADuty), (2, NameSomething),
            (4, TurnASwitch));
        // Told before the order runs, so that a fault raised within it is remembered with its
        // name.
        tell(order.Method.Name);
        order();
    }

    /// <summary>One step of the way back to the running town, as a player would try it. False when it is there.</summary>
    public bool StepBack()
    {
        // The branches go from what covers the screen to what lies beneath, and each call does one
        // thing only. CanPopup is false while a dialog is up. True means that something was tried,
        // not that it helped, so the caller has to ask again and set its own limit.
        if (!PopUpDialog.CanPopup)
        {
            // "Press a key" has nothing to click.
            if (!screen.WorkOneOf(ScreenHands.ControlsIn(PopUpDialog.Instance!))) screen.Tap(Key.Escape);
        }
        // The game menu lies before everything that follows.
        else if (UI.IsPanelOpen(PanelID.GameMenu)) screen.Tap(Key.Escape);
        else if (UI.IsPanelOpen(PanelID.TownNamingPanel))
        {
            // There may be forty letters on the screen, and one button that leads on.
            if (dice.OneIn(2)) Press("CastOff");
            // In its first frame the window is still too small to be pressed.
            else if (!screen.WorkOneOf(PanelControls())) Wait();
        }
        // The choice of the crew; the heart floats already.
        else if (UI.IsPanelOpen(PanelID.GameStart)) screen.WorkOneOf(PanelControls());
        else if (Listener.IsSpokenTo) AnswerAnything();
        else if (UI.IsPanelOpen(PanelID.ArchitectBottomBar)) LeaveArchitect();
        else if (Chart.IsOpen && (Chart.Townheart.IsMoving || Chart.IsRevealing) && !UIManager.IsPaused) Wait();
        else if (Chart.IsOpen || Tool is not null || UIManager.State != UIState.Normal || UIManager.IsPaused
            || GameSpeedManager.GameSpeed == GameSpeed.Paused || UI.OpenPanels.Exists(IsInTheWay)) screen.Tap(Key.Escape);
        else if (!UI.IsUIEnabled) UI.EnableUI();
        else return false;
        return true;

        static bool IsInTheWay(PanelContainer open) => open.ID is not (PanelID.DialoguePanel or PanelID.Achievement);
    }

    /// <summary>
    /// An open dialog hides the panels behind it from the player. The game menu is left out, so
    /// that random presses do not work its buttons. Outside the town there is nothing to press,
    /// which also ends Fiddle.
    /// </summary>
    static IEnumerable<SceneObject> PanelControls() => !IsInTown ? []
        : !PopUpDialog.CanPopup ? ScreenHands.ControlsIn(PopUpDialog.Instance!)
        : UI.OpenPanels.Where(open => open.ID != PanelID.GameMenu).SelectMany(ScreenHands.ControlsIn);

    static SceneObject? Control(string name) => ScreenHands.ControlsIn(UI).FirstOrDefault(control => control.Name == name);

    void Wait(float seconds = 0.4f) => game.Run(seconds, frame: 0.2f);

    void Press(string name)
    {
        // IsInTown is asked first, since Control searches the town's UI.
        if (IsInTown && screen.TryPress(Control(name))) Wait();
    }

    void Fiddle(int mostPresses)
    {
        // The upper end of Range is left out, hence the 1 that is added: Fiddle(5) makes one to
        // five presses. It stops early when no control could be worked.
        for (var presses = dice.Range(1, mostPresses + 1); presses > 0 && screen.WorkOneOf(PanelControls()); presses--)
            if (Tool is not null) UseTool(3);
            else if (dice.OneIn(3)) Wait();
    }

    void Build() => PlaceFromDrawer("Build");

    void Decorate() => PlaceFromDrawer("Decorate");

    void PlaceFromDrawer(string button)
    {
        Press(button);
        if (!IsInTown) return;
        screen.WorkOneOf(PanelControls().Where(control => control.Get<BuildableCreationCategoryToggle>().Exists()));
        // The categories change what the drawer shows, so a step passes before PanelControls is
        // asked again for a building that can be chosen. If none can, no tool is in hand and
        // UseTool does nothing.
        game.Step();
        screen.WorkOneOf(PanelControls().Where(control => control.Get<BuildableToggle>() is { Interactable: true }));
        UseTool(20);
    }

    void DropBuoy()
    {
        Press(dice.Pick(["SwimmingBuoy", "BoatBuoy", "FishingBuoy"])!);
        UseTool(2);
        Wait();
        Fiddle(3);
    }

    void Rearrange()
    {
        Press("Architect");
        for (var moves = dice.Range(1, 6); moves > 0 && Tool is not null; moves--)
        {
            UseTool(6);
            if (dice.OneIn(3)) Fiddle(2);
        }
    }

    void LeaveArchitect()
    {
        // Each chance applies to what the ones before left over: a third uses the tool, a sixth
        // taps Escape, a quarter works any control, and an eighth each goes to Apply and Revert.
        if (dice.OneIn(3)) UseTool(4);
        else if (dice.OneIn(4)) screen.Tap(Key.Escape);
        else if (dice.OneIn(2)) screen.WorkOneOf(PanelControls());
        else Press(dice.Pick(["Apply", "Revert"])!);
    }

    void UseTool(int mostClicks)
    {
        // The tool is read again for each click, because a click or a key may change it or put it
        // away.
        for (var clicks = dice.Range(1, mostClicks + 1); clicks > 0 && Tool is { } tool; clicks--)
        {
            var place = ChoosePlaceFor(tool);
            tell($"{tool.Name} at {place:F1}");
            if (dice.OneIn(5)) screen.Tap(dice.Pick([Key.Z, Key.Y, Key.X, Key.C, Key.Delete, Key.Period, Key.Period]));
            // The key just tapped may have led out of the town, where there is nothing to point
            // at.
            if (!IsInTown) return;
            _tools.Point(place.X, place.Z, place.Y);
            _tools.Press(dice.OneIn(12) ? MouseButton.Right : MouseButton.Left);
        }
    }

    Vector3 ChoosePlaceFor(CursorProperties tool)
    {
        // Counts on at least one building in the town. Each kind is drawn equally, so many
        // walkways do not crowd out a single workshop.
        var building = dice.PickByKind(Town.Buildables, one => one.Properties)!.Transform.Position;
        var deck = dice.Pick(Town.WalkwaySegments).OrNull()?.Transform.Position ?? Heart.Transform.Position;
        // Each tool is aimed at what it can act on, so that many clicks take effect. The aim stays
        // null when there is no such target, for instance no wreckage within 300 of the origin.
        Vector3? aim = tool switch
        {
            MarkerCursorProperties => dice.Pick(GameManager.WorldManager!.WrackleInWorld.Where(
                piece => piece.Position.Length() < 300)).OrNull()?.Position,
            BoatCursorProperties =>
                dice.Pick(Town.ReturnAllMooringPoints(onlyAvailable: false)).OrNull()?.MooringTransform.Position,
            DecorationCursorProperties => dice.Pick(dice.PickByKind(Town.DecorationSlots, grid => grid.Buildable.Properties)
                .OrNull()?.Slots ?? []).OrNull()?.Transform.Position,
            ConstructionCursorProperties => Near(dice.OneIn(2) ? deck : building, dice.OneIn(2) ? 5 : 11),
            _ => dice.OneIn(2) ? building : Near(deck, 4),
        };
        // One click in twelve, and each one without an aim, goes somewhere wide around a building,
        // which also tries places that the tool should refuse.
        return aim is { } place && !dice.OneIn(12) ? place : Near(building, 60);

        Vector3 Near(Vector3 center, float radius) => center.Leveled() + (dice.InDisc() * radius).Vector3TopDown(0);
    }

    void MeddleWithBuilding() => MeddleWith(link => link.Type == ObjectType.Buildable);

    void MeddleWithSomethingElse()
    {
        // The type is drawn first, so one with many links is no likelier than one with few. If
        // none of its links can be selected now, the order ends there.
        var type = dice.Pick(SelectionLink.SelectionLinks.Select(link => link.Type).Distinct());
        MeddleWith(link => link.Type == type);
    }

    /// <summary>What is being worked at, built or taken down is switched, upgraded, salvaged, or spared after all.</summary>
    void Disturb()
    {
        // One time in three an unfinished site is taken, and the order ends if there is none.
        // Otherwise it is the building of the drifter's boat, or else the one nearest to the
        // drifter. Without a drifter the distance is measured from the origin.
        var drifter = dice.PickByKind(Town.Agents, one => one.Assignment?.Project.Properties);
        var building = dice.OneIn(3) ? dice.Pick(Town.Buildables.Where(site => !site.Stands()))
            : (drifter.OrNull()?.Boat.OrNull()?.Buildable).OrNull() ?? Town.Buildables.MinBy(DistanceToDrifter);
        if (!building.Exists()) return;
        tell($"select {building} in {building.BuildPhase}");
        Selector.Select(building.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        Wait();
        Press(dice.Pick(["Salvage", "Salvage", "Switch", "Upgrades", "Power"])!);
        if (dice.OneIn(2)) Fiddle(3);

        float DistanceToDrifter(Buildable other) =>
            Vector3.Distance(other.Transform.Position, drifter.OrNull()?.Transform.Position ?? default);
    }

    void WorkALandmark() => MeddleWith(link => link.Type == ObjectType.Landmark);

    void MeddleWith(Func<SelectionLink, bool> isWanted)
    {
        if (SelectOneOf(isWanted)) Fiddle(5);
    }

    bool SelectOneOf(Func<SelectionLink, bool> isWanted)
    {
        var links = SelectionLink.SelectionLinks.Where(link => link.IsActiveAndEnabled && link.IsSelectable && isWanted(link));
        // Kinds are drawn before links: nine finished buildings and one site of the same
        // properties make two kinds, so the site comes up every second time, not every tenth.
        if (dice.PickByKind(links, KindOf) is not { } chosen) return false;
        tell($"select {chosen.ObjectToSelect}");
        Selector.Select(chosen);
        Wait();
        return true;

        // A site, or what is being taken down, is rare and the most telling.
        static object KindOf(SelectionLink link) =>
            link.ObjectToSelect.OrNull()?.Get<Buildable>() is { } building
                ? (building.Properties, building.BuildPhase)
                : link.Type;
    }

    void OpenAWindow()
    {
        Press(dice.Pick(["Research", "Research", "Drifters", "Drifters", "Limits", "Buoys", "Energy", "Quests", "Report"])!);
        Fiddle(12);
    }

    void PressAnything()
    {
        screen.WorkOneOf(ScreenHands.ControlsIn(UI));
        Wait();
        Fiddle(4);
    }

    void Sail()
    {
        Press("Chart");
        Wait(2);
        // Asked before each leg, since the wait or the random press of the last one may have
        // closed the chart or ended the town.
        for (var legs = dice.Range(1, 4); legs > 0 && IsInTown && Chart.IsOpen; legs--)
        {
            var here = World.ShownTownheartPosition.Vector2TopDown();
            // Half a unit along X moves the middle of the draw 200 ahead of the town, so the goals
            // lean that way. Half the time the goal then moves close to the landmark nearest to
            // it.
            var goal = here + (dice.InDisc() + Vector2.UnitX / 2) * 400;
            if (dice.OneIn(2) && World.AllLandmarks.MinBy(place => Vector2.Distance(place.WorldPosition2D, goal)) is { } landmark)
                goal = landmark.WorldPosition2D + dice.InDisc() * 160;
            tell($"sail to {goal:F0}");
            _tools.ClickOnChart(goal);
            screen.TryPress(UI.GetInChildren<MovementEventButton>().OrNull()?.SceneObject);
            Wait(dice.Range(1f, 25f));
            if (IsInTown && dice.OneIn(3)) screen.WorkOneOf(ScreenHands.ControlsIn(UI));
        }
    }

    // A town that has died of thirst has little left to break.
    void FendForTheTown()
    {
        if (Chart.IsOpen || UIManager.State != UIState.Normal) return;
        var list = new ShoppingList();
        // The list is new and empty, so it is written before the others are given it.
        Steward.WriteDown(list);
        Foreman.GiveOrders(list);
        Beachcomber.SendOut(list);
        new Explorer(game).SendOut(list);
    }

    void AnswerAnything()
    {
        // Without choices there is only the talk itself to click on.
        if (dice.Pick(DialoguePanel.Instance!.Choices) is { } answer) Talks.Click(answer.Text);
        else Talks.Click();
        game.Step();
    }
}

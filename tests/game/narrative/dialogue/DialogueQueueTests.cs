/*
 * Checks who is heard when several talks are wanted, or when the player is occupied. An Asker
 * sends each request through the game's own start event, and the words heard, the responses the
 * asker got and the state of the box show whether the talk played, waited or was refused. Works
 * pairs each occupation with the way out of it, and one theory runs through them by name. Repeats
 * are treated apart, since they may overtake what is waiting.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Who speaks first, and who waits.</summary>
public sealed class DialogueQueueTests : DialogueTest
{
    [Fact]
    public void Talks_asked_for_at_once_play_in_turn_and_one_that_may_not_wait_is_told_so()
    {
        using var town = Start();
        List<bool> continued = [];
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded,
            end => continued.Add(((DialogueGameEvent)end!).IsToBeContinued));
        // All four are asked within one moment. The first chat plays, the second and the scene
        // wait, and the offer, which may not queue, is dropped: none of its lines are heard.
        Asker[] askers = [new("chat", "other"), new("chat", "other"), new("offer") { Queue = false }, new("scene")];
        foreach (var asker in askers) asker.Ask();

        Assert.Equal(["Other.", "Other.", "Hush."], town.HearWords());
        Assert.Equal([true, false, false], continued);
        // The refused offer gets its EndOfDialogue as well, so an asker can count on one ending
        // whether its talk was played or not.
        Assert.All(askers, asker => Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard));
    }

    [Fact]
    public void A_talk_asked_for_while_the_next_one_is_delayed_waits_behind_it()
    {
        using var town = Start();
        new Asker("scene").Ask();
        // The scene is clicked away after one second, and this chat then holds back for its delay.
        // The box is therefore closed at two seconds, when another scene is asked for; that one
        // must not slip into the gap.
        new Asker("chat", "other") { Delay = 3 }.Ask();
        town.Run(1);
        town.Box.DialogueClick();
        town.Run(1);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.DialoguePanel));

        new Asker("scene").Ask();
        town.Run(3);
        Assert.Equal(["Other.", "Hush."], town.HearWords());
    }

    /// <summary>What the player is at, and how it ends.</summary>
    static readonly Dictionary<string, (Action<Town> Begin, Action<Town> End)> Works = new()
    {
        ["reads"] = (_ => Ui.DisplayPanel(PanelID.QuestLogPanel), _ => Ui.CloseAllPanels()),
        ["builds"] = (_ => Assets.Get<PlaceableProperties>("crate_stack").ActivateCursor((_, _) => { }), PutToolAway),
        ["drops a buoy"] =
            (_ => GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker")), PutToolAway),
        ["plans a course"] = (town =>
        {
            // An open chart with a course clicked on it counts as being busy until the plan is set
            // to null.
            town.OpenChart();
            town.ClickOnChart(120, 60);
        }, town => town.Chart.Plan(null)),
        ["chooses with a gamepad"] = (town =>
        {
            town.Game.TakeGamepad();
            town.Game.Tap(PadButton.Right);
        }, town => town.Game.Tap(PadButton.East)),
    };

    static UIManager Ui => GameManager.UIManager!;

    /// <summary>
    /// The theory receives names and looks the two actions up in Works, so an entry added there is
    /// tested without further change.
    /// </summary>
    public static TheoryData<string> WorkNames => [.. Works.Keys];

    static void PutToolAway(Town town) => GameManager.CursorManager!.Deactivate(cancelled: true);

    [Theory]
    [MemberData(nameof(WorkNames))]
    public void Whoever_speaks_up_waits_until_the_player_isnt_busy(string work)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 30", content: Scripts);
        var (begin, end) = Works[work];
        begin(town);
        town.Run(1);
        // Copies the IDs, so that the later comparison is with the panels as they were and not
        // with the live list.
        var panels = Ui.OpenPanels.ConvertAll(open => open.ID);
        new Asker("chat", "other").Ask();
        town.Run(2);
        Assert.False(town.Box.IsShown);
        Assert.Equal(panels, Ui.OpenPanels.ConvertAll(open => open.ID));

        end(town);
        town.Run(1);
        Assert.Equal("Other.", town.Box.Text);
    }

    [Fact]
    public void What_the_player_wants_to_hear_again_he_hears_at_once()
    {
        using var town = Start();
        Ui.DisplayPanel(PanelID.QuestLogPanel);
        town.Run(1);
        // An ordinary talk, which has to wait behind the open quest log. The repeat started next
        // overtakes it and leaves the log open.
        new Asker("chat", "other").Ask();
        Assets.Get<DialogueTreeProperties>("scene").StartDialogue(isRepeat: true);
        town.Run(1);
        Assert.Equal((true, "Hush."), (Ui.IsPanelOpen(PanelID.QuestLogPanel), town.Box.Text));
    }

    [Fact]
    public void What_waits_to_be_said_comes_once_when_the_player_asks_for_it_and_he_cant_ask_while_somebody_speaks()
    {
        using var town = StoryWalkTests.Start(tutorial: true);
        town.RunUntil(() => Town.FindQuest("finders_keepers")?.Objectives is { IsStarted: true }, 20);
        town.HearOut();
        // Holding the buoy cursor keeps the player busy, so the talk that the buoy on the
        // driftwood calls for has to wait.
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker"));
        new StoryWalk(town).Buoy("driftwood");
        town.Run(1);
        Assert.False(town.Box.IsShown);

        var again = Scenes.FindFirst<ObjectivesHandler>()!.SceneObject.Find("Head/Again")!.Get<Button>()!;
        town.Game.Click(again);
        town.Run(0.2f);
        Assert.Contains("The sea is mostly water", town.Box.Text);
        Assert.False(again.IsInteractable());
        // A click on the disabled button must not count. Had it queued the talk again, the box
        // would be busy once the tool is put away.
        town.Game.Click(again);
        town.Box.EndDialogue();
        PutToolAway(town);
        town.Run(1);
        Assert.Equal((false, true), (town.Box.IsBusy, again.IsInteractable()));
    }

    [Fact]
    public void A_talk_closes_no_panel_and_what_is_open_beside_it_works_on()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 30", content: Scripts);
        var workshop = town.Producer("workshop");
        workshop.Buildable.OnSelected(playSelectionSound: false);
        town.Game.Click(Selectable.All.Single(control => control.Name == "Build"));
        town.Run(1);
        var panels = Ui.OpenPanels.ConvertAll(open => open.ID);
        Assert.Contains(PanelID.BuildablePanel, panels);
        Assert.Contains(PanelID.BuildableCreation, panels);
        town.Talk("chat");
        town.Run(1);
        // Clicks a control beside the box while the talk is up: the recipe must change, and the
        // box must still show its first line.
        town.Game.Click(Scenes.FindAll<Toggle>().Single(toggle => toggle.Name == "Always"));
        Assert.Equal((true, "One."), (workshop.SelectedRecipe.IsContinuous, town.Box.Text));
        // The dialogue panel is taken out because it is the one panel the talk itself adds.
        Assert.Equal(panels, Ui.OpenPanels.ConvertAll(open => open.ID).Except([PanelID.DialoguePanel]));
    }
}

using WrackleGame;

namespace Wrackle.Tests;

public sealed class LessonsWindowTests
{
    static TutorialPanel Window => Scenes.FindAll<TutorialPanel>(includeInactive: true).Single();

    static List<TutorialID> HearNotices()
    {
        List<TutorialID> heard = [];
        GameEventDispatcher.AddListener(GameEventType.TutorialNotification, notice => heard.Add(((TutorialEvent)notice!).Id));
        return heard;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_page_of_every_topic_can_be_read_and_names_the_players_own_keys(bool withPad)
    {
        using var town = Town.Start(drifters: 0);
        CanvasPicture.Prepare();
        if (withPad) town.Game.TakeGamepad();
        foreach (var topic in Enum.GetValues<TutorialID>().Skip(1))
        {
            TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, topic);
            foreach (var page in new[] { "1/2", "2/2" })
            {
                town.Run(0.3f);
                Assert.Equal((topic, page), (Window.ActiveTutorial.ID, Window.ActiveTutorial.GetPageString()));
                Assert.Empty(ReadableScreen.Faults());
                Assert.DoesNotContain(Window.GetAllInChildren<Label>(), label => label.Text.Contains("not set under Controls"));
                Window.ActiveTutorial.NextPage();
            }
        }
    }

    [Fact]
    public void Opened_on_the_chart_it_is_about_sailing_and_a_finger_gets_its_own_words()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();

        GameManager.UIManager!.DisplayPanel(PanelID.TutorialPanel);
        Devices.Post(new TouchEvent(0, TouchPhase.Began, Screen.Size / 2));
        town.Run(0.3f);

        Assert.Equal(TutorialID.MovingTheTown, Window.ActiveTutorial.ID);
        Assert.Contains(Window.GetAllInChildren<Label>(), label => label.PlainText.Contains("another finger"));
    }

    [Fact]
    public void A_notice_comes_once_in_a_game_and_the_others_still_come_after_a_load()
    {
        using var town = Town.Start(drifters: 0);
        var heard = HearNotices();
        town.Place("crate_stack", (7, 0), finished: true);
        town.Place("treadwheel", (-7, 0), finished: true);
        Assert.Equal([TutorialID.Energy], heard);

        town.SaveAndLoad();
        heard = HearNotices();
        town.Place("treadwheel", (0, 8), finished: true);
        town.Place("research_station", (0, -8), finished: true);

        Assert.Equal([TutorialID.Research], heard);
    }

    [Fact]
    public void What_was_read_to_its_end_is_offered_no_more_also_after_a_load()
    {
        using var town = Town.Start(drifters: 0);
        TutorialEvent.Dispatch(GameEventType.TutorialNotification, TutorialID.DrifterManagement);
        Assert.Single(town.Notices());
        Read(TutorialID.DrifterManagement, pages: 2);
        Assert.Empty(town.Notices());

        Read(TutorialID.Energy, pages: 2);
        Read(TutorialID.Research, pages: 1);
        town.SaveAndLoad();
        var heard = HearNotices();
        town.Place("treadwheel", (-7, 0), finished: true);
        town.Place("research_station", (0, -8), finished: true);
        Assert.Equal([TutorialID.Research], heard);

        void Read(TutorialID topic, int pages)
        {
            TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, topic);
            for (var page = 1; page < pages; page++) Window.ActiveTutorial.NextPage();
            GameManager.UIManager!.CloseAllPanels();
            town.Run(0.3f);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_finds_the_buoy_by_himself_is_not_told_about_salvaging(bool findsIt)
    {
        using var town = Town.Start(drifters: 0);
        var heard = HearNotices();
        if (findsIt) town.Game.Tap(Key.Digit7);

        town.Run(100);

        Assert.Equal(!findsIt, heard.Contains(TutorialID.SalvagingWrackle));
    }

    [Fact]
    public void A_leaflet_turns_only_the_pages_for_the_device_in_hand()
    {
        using var town = Town.Start(drifters: 0, content: """
            Template leaflet:
              TutorialPagesHandler: { prevButton: /Back, nextButton: /On, labelPageNumber: /Number }
              /Back: { Button: {} }
              /On: { Button: {} }
              /Number: { Label: {} }
              /Pages:
                /Keys: { tag: MouseAndKeyboard, active: false }
                /Sticks: { tag: Joystick, active: false }
                /Advice: { tag: InputAll, active: false }
            """);
        var leaflet = Assets.Get<Template>("leaflet").Root.Instantiate();
        var (pages, onward) = (leaflet.Find("Pages")!, leaflet.Find("On")!.Get<Button>()!);
        leaflet.Get<TutorialPagesHandler>()!.UpdateActivePanelPages(pages);
        Assert.Equal(("Keys", "1 / 2", true), Shown());
        onward.Clicked.Raise();
        Assert.Equal(("Advice", "2 / 2", false), Shown());
        town.Game.TakeGamepad();
        Assert.Equal(("Sticks", "1 / 2", true), Shown());

        (string, string, bool) Shown() =>
            (pages.Transform.Children.ToArray().Single(page => page.SceneObject.ActiveSelf).SceneObject.Name,
            leaflet.Find("Number")!.Get<Label>()!.Text, onward.Interactable);
    }
}

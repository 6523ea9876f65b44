/*
 * Runs the loading screen on a small scene whose one object calls back into the test when it is
 * created, so that tasks are queued in the middle of a load. The tasks note their name and the
 * bar's progress in a shared list, which is compared whole and so proves order and share at once.
 * Further tests load the real menu and game scenes to check failure, overlapping loads and the
 * moments at which a game starts and ends.
 */
using System.Collections;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class LoadingTests : GameTest
{
    /// <summary>
    /// The scene creates Starter by itself and can't hand it a delegate, so the callback travels
    /// through this static. LoadWith has to set it before the load begins.
    /// </summary>
    static readonly PerProcess<Action> AtStart = new(() => () => { });

    sealed class Starter : Component
    {
        protected override void OnCreated() => AtStart.Value();
    }

    readonly List<string> _heard = [];

    void LoadWith(Action atStart)
    {
        AtStart.Value = atStart;
        var starter = SceneObject.Inert("starter");
        starter.Add<Starter>();
        // A template that is already registered is kept. The callback still changes, because
        // Starter reads it from AtStart when it is created.
        if (!Assets.TryGet<Template>("scenes/Trial", out _)) Assets.Register(new Template("scenes/Trial", starter));
        Load(() => LoadingScreen.LoadScene("Trial"));
    }

    void Note(string what) => _heard.Add($"{what} {LoadingScreen.ReturnInstance().Progress:0.00}");

    [Fact]
    public void What_a_task_queues_runs_right_after_it_inside_its_share_of_the_bar()
    {
        IEnumerator Walk()
        {
            Note("walk");
            // Queued halfway through the routine, yet run after its end: "walked" comes before
            // "under walk" in the list.
            LoadingScreen.AddTask(() => Note("under walk"));
            yield return null;
            Note("walked");
        }
        LoadWith(() => LoadingScreen.AddTask(() =>
        {
            LoadingScreen.AddTask(() => Note("first"));
            LoadingScreen.AddTask(() =>
            {
                LoadingScreen.AddEnumeratorTask(i => Note("step" + i), 2);
                // A count of zero calls the step no times, so "never" must be missing from the
                // list.
                LoadingScreen.AddEnumeratorTask(_ => Note("never"), 0);
            });
            LoadingScreen.AddCoroutineTask(Walk);
        }));
        // The two steps divide the share of the task that queued them: it spans 0.35 to 0.65, so
        // they begin at 0.35 and 0.50. The routine and what it queued leave the bar at 0.65.
        Assert.Equal(["first 0.10", "step0 0.35", "step1 0.50", "walk 0.65", "walked 0.65", "under walk 0.65"], _heard);
        Assert.Equal(1, LoadingScreen.ReturnInstance().Progress);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failing_task_shows_the_failure_view_with_a_way_back_and_the_next_game_starts(bool asRoutine)
    {
        LoadWith(() =>
        {
            GameEventDispatcher.AddListener(GameEventType.GameStart, _ => _heard.Add("started"));
            FinalUpdate.RegisterGameStartOneShot(() => _heard.Add("started late"));
            // This throws while the routine is being made, before there is anything to step
            // through.
            if (asRoutine) LoadingScreen.AddCoroutineTask(() => throw new InvalidOperationException("the keel broke"));
            else LoadingScreen.AddTask(() => throw new InvalidOperationException("the keel broke"));
            LoadingScreen.AddTask(() => _heard.Add("went on"));
        });
        Game.Run(1);
        Assert.Empty(_heard);
        Assert.Equal("the keel broke", Assert.Single(TakeLog()).Message);
        Assert.True(LoadingScreen.ReturnInstance().SceneObject.ActiveSelf);

        Load(LoadingScreen.ReturnInstance().GetInChildren<Button>()!.Click);
        Assert.Equal("_01_MainMenu", Scenes.Active.Name);
        StartGame();
        Assert.True(GameManager.Initialized);
        // StartGame does start a game, so an empty list proves that what was registered during the
        // failed load is gone.
        Assert.Empty(_heard);
    }

    sealed class LastWord : Component
    {
        public bool HasFoundManagers;

        /// <summary>
        /// Runs while the scene is taken down. The result is kept in a field, which the test can
        /// still read from the destroyed component.
        /// </summary>
        protected override void OnDestroyed() => HasFoundManagers =
            GameManager.TimeManager?.Days.Count == 1 && GameManager.UpdateManager?.Name is not null
                && GameManager.Settings is not null;
    }

    [Fact]
    public void The_managers_can_be_read_until_the_game_scene_is_gone()
    {
        StartGame();
        var last = new SceneObject("Last").Add<LastWord>();
        Load(() => Profile.EndRun());
        Assert.True(last.HasFoundManagers);
        Assert.Null(GameManager.TimeManager);
    }

    [Fact]
    public void A_second_load_leaves_the_first_one_untouched()
    {
        // Asking from within a task of the first load makes certain that the two overlap.
        LoadWith(() => LoadingScreen.AddTask(() => LoadingScreen.LoadScene("_01_MainMenu")));
        Assert.Equal("Trial", Scenes.Active.Name);
        Assert.Contains("already loading", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void A_game_scene_that_is_entered_directly_starts_after_its_last_task()
    {
        var started = 0;
        // One day at this moment means that the calendar was set up before the start was
        // announced.
        GameEventDispatcher.AddListener(GameEventType.GameStart, _ => started = Time.Days.Count);
        Scenes.Load("_02_GameWorld");
        Game.Step();
        Game.Step();
        Assert.Equal(1, started);
        Assert.True(GameManager.Initialized);
        Assert.Contains("debug run", Assert.Single(TakeLog()).Message);
    }
}

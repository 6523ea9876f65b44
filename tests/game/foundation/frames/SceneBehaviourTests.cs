/*
 * Checks when scene behaviours sleep and when the start of the game wakes them. Make builds a
 * component on an inert root and returns the one on its live copy, EnterGameScene brings up a
 * scene whose game hasn't started, and AwaitGameStart plays on until it has. A sleeping behaviour
 * shows as not Enabled, and Mill counts its calls to tell waking from merely being switched on.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SceneBehaviourTests : GameTest
{
    sealed class Mill : SceneBehaviour
    {
        public int GameStarts, Frames;
        public Action? AtGameStart;

        protected override void OnGameStart()
        {
            GameStarts++;
            AtGameStart?.Invoke();
        }

        protected override void OnFrame() => Frames++;
    }

    sealed class Sign : SceneUIBehaviour;

    static T Make<T>(bool enabled = true) where T : Component, new()
    {
        var root = SceneObject.Inert(typeof(T).Name);
        // Set before the copy is made, so the live component comes up with the wanted setting from
        // the beginning.
        root.Add<T>().Enabled = enabled;
        return root.Instantiate().Get<T>()!;
    }

    /// <summary>The managers stand, but the game starts only at the end of the next frame.</summary>
    void EnterGameScene()
    {
        Scenes.Load("_02_GameWorld");
        TakeLog();
    }

    void AwaitGameStart() => Assert.True(Game.RunUntil(() => GameManager.Initialized, 1));

    [Fact]
    public void It_sleeps_until_the_game_starts()
    {
        EnterGameScene();
        var mill = Make<Mill>();
        var switchedOff = Make<Mill>(enabled: false);
        var sign = Make<Sign>(enabled: false);
        Assert.Equal((false, 0, 0), (mill.Enabled, mill.GameStarts, mill.Frames));

        AwaitGameStart();
        GameManager.StartGame();
        Game.Step();

        // The extra StartGame doesn't call OnGameStart again. Frames is 1 because the game started
        // at the end of a frame, which leaves the one Step after it.
        Assert.Equal((true, 1, 1), (mill.Enabled, mill.GameStarts, mill.Frames));
        // A Mill that was made switched off stays off, while the Sign below is switched on
        // although it was made the same way.
        Assert.Equal((false, 0), (switchedOff.Enabled, switchedOff.GameStarts));
        Assert.True(sign.Enabled);
    }

    [Fact]
    public void What_is_made_while_the_game_starts_runs_at_once()
    {
        EnterGameScene();
        Mill? late = null;
        Make<Mill>().AtGameStart = () => late = Make<Mill>();
        AwaitGameStart();
        // It is enabled without sleeping first, but the start is already under way and OnGameStart
        // isn't called for it.
        Assert.Equal((true, 0), (late!.Enabled, late.GameStarts));
    }

    [Fact]
    public void Copies_of_a_sleeper_wake_too()
    {
        EnterGameScene();
        var sleeper = Make<Mill>();
        var copy = sleeper.Instantiate();
        Assert.False(copy.Enabled);
        Mill? late = null;
        // This copy is taken from another copy during the start itself, and it must not stay
        // asleep for having missed the signal.
        sleeper.AtGameStart = () => late = copy.Instantiate();
        AwaitGameStart();
        Assert.True(copy.Enabled && late!.Enabled);
    }

    [Fact]
    public void Only_a_load_or_an_unready_manager_sends_it_to_sleep()
    {
        Assert.True(Make<Mill>().Enabled, "in the menu");
        LoadingScreen.IsLoading = true;
        Assert.False(Make<Mill>().Enabled, "while a scene loads");
        LoadingScreen.IsLoading = false;
        StartGame();
        // The same flag that sent a Mill to sleep above has no effect once the game runs, so the
        // order of these steps matters.
        LoadingScreen.IsLoading = true;
        Assert.True(Make<Mill>().Enabled, "while a running game loads its next waters");

        Scenes.Load("Next", new Template("Next"));
        Assert.False(Make<Mill>().Enabled, "while the next scene loads");
        SceneBehaviour.Ignore = true;
        Assert.True(Make<Mill>().Enabled, "when a tool says so");
        // Ignore keeps a Mill awake but not a Sign, which is still switched off here.
        Assert.False(Make<Sign>().Enabled);
    }
}

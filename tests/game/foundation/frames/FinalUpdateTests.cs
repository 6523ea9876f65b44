/*
 * Checks the actions that run late in a frame: standing ones, single ones, those for the end of
 * the frame and those held until the game starts. Actions write to a list, Game.Step plays a
 * frame, and Take returns what ran and empties the list.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class FinalUpdateTests : HeadlessTest
{
    readonly List<string> _heard = [];

    string Take()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    void Standing() => _heard.Add("standing");

    void Once() => _heard.Add("once");

    [Fact]
    public void Standing_actions_come_before_single_ones_and_the_end_of_the_frame_last()
    {
        // Registered in the reverse of the expected order, so the result can't come from the order
        // of registration.
        FinalUpdate.RegisterEndOfFrameOneShot(() => _heard.Add("end"));
        FinalUpdate.RegisterOneShot(() =>
        {
            _heard.Add("single");
            // Registered while the single actions run, so it waits for the next frame.
            FinalUpdate.RegisterOneShot(Once);
        });
        FinalUpdate.Register(Standing);
        // A second registration of the same action is dropped: it runs once a frame, and one
        // Unregister is enough to remove it.
        FinalUpdate.Register(Standing);
        Game.Step();
        Assert.Equal("standing single end", Take());
        Game.Step();
        Assert.Equal("standing once", Take());
        Assert.True(FinalUpdate.Unregister(Standing));
        Assert.False(FinalUpdate.Unregister(Standing));
        Game.Step();
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_failing_action_costs_only_itself()
    {
        FinalUpdate.RegisterOneShot(() => throw new InvalidOperationException("broken plank"));
        FinalUpdate.RegisterOneShot(Once);
        Game.Step();
        Assert.Equal("once", Take());
        Assert.Equal("broken plank", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void Actions_for_the_games_start_outlive_the_emptying_of_the_bus()
    {
        FinalUpdate.RegisterGameStartOneShot(Once);
        FinalUpdate.RegisterGameStartOneShot(Once);
        GameEventDispatcher.RemoveAllGameEventListeners();
        FinalUpdate.RegisterGameStartOneShot(Standing);
        GameEventDispatcher.RemoveAllListeners(GameEventType.GameStart);
        Assert.Equal("", Take());
        GameManager.StartGame();
        GameManager.StartGame();
        // Once was registered twice but runs once, and the second StartGame runs nothing again.
        Assert.Equal("once standing", Take());
    }
}

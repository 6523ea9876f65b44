/*
 * Tests snapshots and saves on a running town: when a snapshot may be taken or restored, how it
 * waits for a save in progress, and what a loaded town knows of its version. Restoring takes two
 * steps: SetRestoreSnapShot asks for it, and the next load of the game world carries it out. The
 * manager's state outlives the scenes, so tests move between towns and loads to see what remains.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class PersistenceManagerTests : SaveTest
{
    [Fact]
    public void A_snapshot_undoes_what_came_after_it_and_is_used_up()
    {
        StartTown();
        Assert.False(PersistenceManager.SetRestoreSnapShot());
        // The stop is part of the snapshot, so the town must come back stopped.
        GameSpeedManager.ToggleGameSpeedZero();
        Assert.True(PersistenceManager.TryTakeSnapShot());
        var played = Time.ReturnTotalTimePlayed();
        Community.PlayerCommunity!.Name = "Ruin";
        // Refused while the first snapshot is still held; after the restore below a new one is
        // accepted.
        Assert.False(PersistenceManager.TryTakeSnapShot());

        Assert.True(PersistenceManager.SetRestoreSnapShot());
        Load(() => LoadingScreen.LoadScene("_02_GameWorld"));
        Game.Step();

        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        // One second of slack covers the step taken after the load.
        Assert.InRange(Time.ReturnTotalTimePlayed(), played, played + 1);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
        Assert.True(PersistenceManager.TryTakeSnapShot());
    }

    [Fact]
    public void A_snapshot_never_brings_one_town_back_in_another()
    {
        StartTown();
        Assert.True(PersistenceManager.TryTakeSnapShot());
        Load(() => Profile.EndRun());
        StartTown("Cliff");
        Assert.False(PersistenceManager.SetRestoreSnapShot());
        // The snapshot of the other town must not stand in the way of a new one either.
        Assert.True(PersistenceManager.TryTakeSnapShot());
    }

    [Fact]
    public void A_snapshot_and_the_pause_save_wait_for_the_save_that_is_being_written()
    {
        StartTown();
        // Lets the write run beside the game. Done inline it would be finished before Save
        // returned, and there would be nothing to wait for.
        Workers.RunInline.Value = false;
        Run.Save("First", SaveType.Manual);
        Assert.True(PersistenceManager.TryTakeSnapShot());
        Assert.Contains("Reef/First.wv", Files());

        Pass();
        Run.Save("Second", SaveType.Manual);
        // Quitting adds the autosave, and the list shows that Second was written out as well.
        App.TellQuit();
        Assert.Equal(["Reef/Autosaves/Where you left off.wv", "Reef/First.wv", "Reef/Reef.wv", "Reef/Second.wv"], Files());
        Assert.Equal(4, Run.Saves.Count);
    }

    [Fact]
    public void What_leaves_the_town_while_a_save_is_written_keeps_its_number_in_it()
    {
        StartTown();
        var drifter = Community.PlayerCommunity!.Agents[1];
        var numbers = new List<int>();
        GameEventDispatcher.AddListener(GameEventType.AsyncSaveStarted, saving =>
        {
            numbers.Add(drifter.PersistentIndex);
            // Makes a second record of the same agent while the save is under way. Its number must
            // stay 1, its place among the agents, or references already written would point
            // elsewhere.
            _ = new AgentPersistentData(drifter);
            numbers.Add(drifter.PersistentIndex);
        });
        Run.Save("Departure", SaveType.Manual);
        Assert.Equal([1, 1], numbers);
    }

    [Fact]
    public void A_town_loaded_from_an_older_version_knows_it()
    {
        // Set before the town starts so that its first save carries 0.3.1b; the major number keeps
        // its default.
        ApplicationSettings.Instance!.Version = new() { Minor = 3, Patch = 1, AdditionalModifiers = "b" };
        StartTown();
        Load(() => Run.Continue());
        // The comparison is strict: 0.3.1 comes before 0.3.2 but not before itself. The modifier
        // matches in either case, and null does not stand for just any modifier.
        Assert.True(PersistenceManager.DoesSaveInfoVersionComeBefore(0, 3, 2));
        Assert.False(PersistenceManager.DoesSaveInfoVersionComeBefore(0, 3, 1));
        Assert.True(PersistenceManager.HasSaveInfoVersion(0, 3, 1, "B"));
        Assert.False(PersistenceManager.HasSaveInfoVersion(0, 3, 1, null));
    }
}

/*
 * Runs the game's clock through a real game and checks the day cycle, the speed control and the
 * passing of time at night. The constructor starts a game without a crew, and each test then
 * changes day or speed and steps the game so that the change takes hold. Results are read in three
 * ways: from the managers directly, from the time step they hand out, and from events caught by
 * listeners. Speed changes show in the manager at once, but their events arrive only with a later
 * step, so the order of calls and steps matters.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TimeTests : GameTest
{
    /// <summary>
    /// xUnit builds a new instance for each case, so no case inherits the day or speed of another.
    /// The crew is set to zero before the start, which leaves the spawned drifters as the only
    /// sleepers to count.
    /// </summary>
    public TimeTests()
    {
        SetCrew(0);
        StartGame();
    }

    [Fact]
    public void A_day_passes_through_light_and_night_into_the_next()
    {
        var heard = Listen(GameEventType.DayEnded, GameEventType.DaytimeStarted, GameEventType.DayStarted,
            GameEventType.NighttimeStarted);
        Assert.Equal(1, Time.ReturnDayNightBlend(), 2);
        var day = Time.CurrentDay!;
        Assert.InRange(day.DaytimeLength, 380, 400);
        Assert.Equal(600, day.DayLength);

        // At sixteen times the speed the wait for dusk takes fewer frames; the same speed also
        // carries the run through to the next day.
        GameSpeedManager.SetGameSpeed(GameSpeed.Sixteen, true);
        Assert.True(Game.RunUntil(() => !TimeManager.ReturnIsDayTime()));
        // The list holds four kinds of event, so this also proves that no day ended or started on
        // the way to dusk.
        Assert.Equal([GameEventType.NighttimeStarted], heard);
        Assert.True(Game.RunUntil(() => day.CurrentTime > 500));
        Assert.Equal(0, Time.ReturnDayNightBlend(), 2);
        Assert.Equal(LightPreset.Night.Sun, Daylight.Now.Sun);
        // Emptied here so that the next comparison sees the turn of the day alone, where daytime
        // is announced before the new day itself.
        heard.Clear();
        Assert.True(Game.RunUntil(() => Time.Days.Count == 2));
        Assert.Equal([GameEventType.DayEnded, GameEventType.DaytimeStarted, GameEventType.DayStarted], heard);
    }

    /// <summary>
    /// Three of four asleep (75%) leave the pace alone, eight of ten (80%) speed it up. The step of
    /// 0.1 then counts as 2, twenty times as much.
    /// </summary>
    [Theory]
    [InlineData(4, 3, false)]
    [InlineData(10, 8, true)]
    public void The_night_hurries_while_most_sleep(int drifters, int asleep, bool hurries)
    {
        var agents = Community.PlayerCommunity!.Agents;
        for (var i = 0; i < drifters; i++)
        {
            var agent = GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
            // Without a will of its own it does what it is told.
            agent.Enabled = agent.Navigator.Enabled = false;
            if (i < asleep) agent.UpdateActivity(Activity.Sleeping);
        }
        // 0.7 of 600 seconds is 420, past the longest daytime of 400, so it is night whatever
        // length this day drew.
        Time.CurrentDay!.SetPercentualTime(0.7f);
        Game.Step(0.1f);
        Assert.Equal(hurries ? 2 : 0.1f, TimeManager.GetDeltaTime(), 3);

        // Early risers don't end it, but a stopped game does.
        foreach (var agent in agents) agent.UpdateActivity(Activity.Idling);
        Game.Step(0.1f);
        Assert.Equal(hurries ? 2 : 0.1f, TimeManager.GetDeltaTime(), 3);
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Step(0.1f);
        Assert.Equal(0, TimeManager.GetDeltaTime());
        GameSpeedManager.ToggleGameSpeedZero();
        // Back to second 60 of the day, in daylight, where the step is the plain 0.1 again even
        // after a hurried night.
        Time.CurrentDay.SetPercentualTime(0.1f);
        Game.Step(0.1f);
        Assert.Equal(0.1f, TimeManager.GetDeltaTime(), 3);
    }

    [Fact]
    public void The_last_of_several_speeds_in_a_frame_is_announced_once()
    {
        var heard = new List<(GameSpeed, GameSpeed)>();
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, change =>
        {
            var speed = (GameSpeedChangedEvent)change!;
            heard.Add((speed.GameSpeed, speed.ZeroedGameSpeed));
        });
        // Both calls fall before one step, so only Four is announced. The second value of the pair
        // is the speed to return to from a stop.
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        GameSpeedManager.SetGameSpeed(GameSpeed.Four, true);
        Game.Step();
        Assert.Equal([(GameSpeed.Four, GameSpeed.Four)], heard);
        Assert.Equal(4 * 0.033f, Clock.FixedStep);

        // Pausing and unpausing inside the stop must not lift it: the speed is still Zero after
        // the step. The fixed step falls back to 0.033 instead of 0.
        GameSpeedManager.ToggleGameSpeedZero();
        GameSpeedManager.Pause();
        GameSpeedManager.Unpause();
        Game.Step();
        Assert.Equal((GameSpeed.Zero, 0, 0.033f), (GameSpeedManager.GameSpeed, Clock.TimeScale, Clock.FixedStep));
        GameSpeedManager.ToggleGameSpeedZero();
        Assert.Equal(GameSpeed.Four, GameSpeedManager.GameSpeed);
        Game.Step();
        // Three entries for the whole test: the pause and unpause added none, and the stop carries
        // Four as the speed that comes back.
        Assert.Equal([(GameSpeed.Four, GameSpeed.Four), (GameSpeed.Zero, GameSpeed.Four), (GameSpeed.Four, GameSpeed.Four)],
            heard);
    }

    [Fact]
    public void Whatever_holds_or_slows_time_gives_back_the_players_speed_in_any_order()
    {
        GameSpeed? shown = null;
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange,
            change => shown = ((GameSpeedChangedEvent)change!).GameSpeed);
        GameSpeedManager.SetGameSpeed(GameSpeed.Four, sendEvent: true);
        GameSpeedFlags[] all = [GameSpeedFlags.Menu, GameSpeedFlags.Film, GameSpeedFlags.Tool, GameSpeedFlags.Talk];
        for (var seed = 0; seed < 20; seed++)
        {
            // The seed is the loop number, so a failing order can be repeated. Sorting by a random
            // key shuffles the flags, once for setting and once more for clearing them.
            var dice = new Dice(seed);
            foreach (var isOn in new[] { true, false })
                foreach (var flag in all.OrderBy(_ => dice.Next()))
                {
                    GameSpeedManager.SetFlag(flag, isOn);
                    Game.Step();
                }
            // Compares the manager's speed with the last one announced, since a listener left with
            // an old speed would show the player the wrong one.
            Assert.Equal((GameSpeed.Four, GameSpeed.Four), (GameSpeedManager.GameSpeed, shown));
        }

        // What the player presses meanwhile counts, in a talk and with a tool at once, in a film after it.
        foreach (var flag in all[1..]) GameSpeedManager.SetFlag(flag, true);
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, sendEvent: true);
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
        GameSpeedManager.SetFlag(GameSpeedFlags.Film, false);
        Assert.Equal(GameSpeed.Two, GameSpeedManager.GameSpeed);
    }

    /// <summary>
    /// 3725 seconds are 1 hour, 2 minutes and 5 seconds. The seconds are cut off, not rounded, so
    /// 59 still reads 0:00; minutes get two digits, hours do not.
    /// </summary>
    [Theory]
    [InlineData(3725, true, "1h:02m")]
    [InlineData(3725, false, "1:02")]
    [InlineData(59, false, "0:00")]
    public void Play_time_reads(float seconds, bool units, string expected) =>
        Assert.Equal(expected, TimeManager.ReturnTimeInHoursMinutes(seconds, units));

    [Fact]
    public void A_longer_cycle_stretches_day_night_and_light_alike()
    {
        // The scale is a private field, reached by its name as text. Renaming it breaks this test
        // when it runs, not when it compiles.
        var settings = (RunSettings)new RunSettings().Copy();
        typeof(RunSettings).GetField("_dayNightCycleScale",
            System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(settings, 2f);
        Load(() => Profile.StartRun(new GameSetup { RunSettings = settings }));
        Assert.Equal(1200, Time.CurrentDay!.DayLength);
        // The light begins at noon and waits there for the sun.
        Time.CurrentDay.SetPercentualTime(0.25f);
        Game.Step();
        Assert.Equal(1, Time.ReturnDayNightBlend());
        // The same share of the day as second 500 of 600, here second 1000 of 1200. The f matters:
        // whole numbers would divide to 0.
        Time.CurrentDay.SetPercentualTime(500 / 600f);
        Game.Step();
        Assert.Equal(0, Time.ReturnDayNightBlend(), 2);
    }
}

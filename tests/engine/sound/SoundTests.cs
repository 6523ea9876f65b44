/*
 * Plays sounds in a headless game and reads their age, gain and state as time is run forward. The
 * events are written as text and loaded before each test, with the lengths, fades and distances
 * that the tests reckon with. Sounds holds the playing instances, and these move on when _game
 * steps or runs, so nothing about them should be read before that unless the test means the very
 * start. Later checks in a test depend on the time that earlier ones used up.
 */
namespace Wrackle.Tests;

public sealed class SoundTests : IDisposable
{
    const string Events = """
        kind: SoundEvent
        hum:
          loop: true
          fadeOut: 0.5
          near: 10
          far: 20
          voices: 2
          sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Hiss}]}]
        knock:
          near: 10
          far: 20
          sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Hiss}]}]
        blow: {apart: 0.2, voices: 40, sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Hiss}]}]}
        fanfare: {bus: Music, sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Hiss}]}]}
        tune:
          loop: true
          bus: Music
          sounds:
          - {kind: SoundEffect, length: 1, layers: [{kind: Hiss}], parameter: night, heard: [1, 0]}
          - {kind: SoundEffect, length: 1, layers: [{kind: Hiss}], parameter: night, heard: [0, 1]}
        SoundParameter night: {seconds: 1}
        Template hive: {SoundSource: {sound: hum}}
        Template door: {SoundSource: {sound: knock, pause: 2 3}}
        """;

    /// <summary>
    /// Field initializers run before the constructor body, so the game is there when the events are
    /// loaded.
    /// </summary>
    readonly Headless _game = new();

    public SoundTests() => Content.LoadText(Events);

    public void Dispose() => _game.Dispose();

    static SoundEvent Event(string name) => Assets.Get<SoundEvent>(name);

    [Fact]
    public void A_loop_fades_out_with_its_object_while_a_knock_rings_on_and_time_may_stand_still()
    {
        // World time stands still, yet the sounds below age, fade and end with the time that _game
        // runs.
        Clock.TimeScale = 0;
        var workshop = new SceneObject("workshop");
        var hum = Sounds.Play(Event("hum"), workshop)!;
        var knock = Sounds.Play(Event("knock"), workshop)!;
        workshop.Transform.Position = new(0, 0, 5);
        _game.Run(0.2f);
        Assert.Equal(5, hum.Position.Z);

        workshop.Destroy();
        _game.Run(0.25f);
        Assert.True(hum.IsPlaying && knock.IsPlaying);
        // Half of the fade of 0.5 seconds has passed since the object was destroyed. The knock
        // does not loop and keeps its full gain.
        Assert.InRange(hum.Gain(0), 0.4f, 0.6f);
        Assert.Equal(1, knock.Gain(0));
        _game.Run(0.3f);
        // 0.55 seconds have passed since the fade began, so it is over. The knock is 0.75 seconds
        // old and lasts 1, which the next run takes it past.
        Assert.False(hum.IsPlaying);
        Assert.True(knock.IsPlaying);
        _game.Run(0.3f);
        Assert.Empty(Sounds.Playing);
    }

    [Fact]
    public void Only_the_nearest_of_a_kind_are_heard_and_the_others_wait()
    {
        var ears = new SceneObject("ears").Add<SoundListener>();
        SoundInstance[] hums = [.. new[] { 11f, 12, 13, 14, 30 }.Select(x => Sounds.Play(Event("hum"), new Vector3(x, 0, 0))!)];
        _game.Step();
        // The hum has two voices, which go to 11 and 12. The one at 30 is beyond its far distance
        // of 20 in any case.
        Assert.Equal([true, true, false, false, false], hums.Select(hum => hum.IsHeard));

        ears.Transform.Position = new(45, 0, 0);
        _game.Run(0.2f);
        // From 45 the last hum is 15 away and the others at least 31, so one voice stays free.
        // Those unheard play on and can return.
        Assert.Equal([false, false, false, false, true], hums.Select(hum => hum.IsHeard));
        Assert.All(hums, hum => Assert.True(hum.IsPlaying));
    }

    [Fact]
    public void Thirty_hammers_sound_like_a_few_at_uneven_distances()
    {
        var heard = new Dictionary<SoundInstance, (int Frame, float Age)>();
        for (var frame = 0; frame < 300; frame++)
        {
            Sounds.Play(Event("blow"));
            _game.Step();
            // TryAdd keeps the first frame in which a blow is heard and its age at that moment,
            // and ignores later frames.
            foreach (var blow in Sounds.Playing.Where(blow => blow.IsHeard)) heard.TryAdd(blow, (frame, blow.Age));
        }
        Assert.InRange(heard.Count, 18, 35);
        // A blow that had to wait must not set in halfway through its sound.
        Assert.All(heard.Values, blow => Assert.True(blow.Age < 0.05f, "It came in late"));
        var pauses = heard.Values.Zip(heard.Values.Skip(1), (one, next) => next.Frame - one.Frame).Distinct();
        // Blows let through at a fixed distance would give one or two different pauses.
        Assert.True(pauses.Count() > 5, "They beat time");
    }

    [Fact]
    public void Buses_and_parameters_reach_the_sounds_that_play()
    {
        Sounds.Bus("vca:/music")!.Volume = 0.5f;
        Sounds.Bus("vca:/master")!.Volume = 1.5f;
        var tune = Sounds.Play(Event("tune"))!;
        _game.Step();
        // The master at 1.5 counts as 1, otherwise the gain would be 0.75. Night starts at 0,
        // where the first sound is heard fully and the second not at all.
        Assert.Equal((0.5f, 0), (tune.Gain(0), tune.Gain(1)));

        Assert.True(Sounds.SetParameter("night", 0));
        Assert.True(Sounds.SetParameter("night", 1));
        Assert.False(Sounds.SetParameter("knight", 1));
        _game.Run(0.5f);
        // Night takes 1 second to go from 0 to 1. Halfway, the first sound is heard by half, and
        // the bus halves it again.
        Assert.Equal(0.25f, tune.Gain(0), 0.02f);
        _game.Run(0.6f);
        Assert.Equal((0, 0.5f), (tune.Gain(0), tune.Gain(1)));

        var fanfare = Sounds.Play(Event("fanfare"))!;
        _game.Run(0.8f);
        // While the fanfare plays, the tune on the same bus is pushed down. Once it has ended, the
        // tune comes back to 0.5.
        Assert.True(fanfare.Gain(0) > 4 * tune.Gain(1));
        _game.Run(3);
        Assert.Equal(0.5f, tune.Gain(1));
    }

    [Fact]
    public void A_restart_begins_anew_and_a_loop_without_an_owner_ends_with_its_scene()
    {
        Scenes.Load("menu", new Template("menu"));
        var hum = Sounds.Play(Event("hum"))!;
        _game.Run(0.5f);
        // Starting again rewinds the same instance and adds no second one.
        hum.Start();
        Assert.Equal(0, hum.Age);
        Assert.Single(Sounds.Playing);
        Scenes.Load("town", new Template("town"));
        // Longer than the fade of 0.5 seconds that begins when the scene is replaced.
        _game.Run(0.6f);
        Assert.False(hum.IsPlaying);
        Assert.Null(Sounds.Play(null));
    }

    [Fact]
    public void A_source_hums_as_long_as_its_object_is_there_and_knocks_now_and_then()
    {
        var hive = Assets.Get<Template>("hive").Root.Instantiate();
        Assert.Equal("hum", Assert.Single(Sounds.Playing).Event.Name);
        hive.SetActive(false);
        // A switched-off object ends its loop like a destroyed one, with the fade of 0.5 seconds.
        _game.Run(0.6f);
        Assert.Empty(Sounds.Playing);

        Assets.Get<Template>("door").Root.Instantiate();
        // A knock lasts 1 second and is looked for every 0.5, so none is missed, and the set
        // counts one seen twice only once.
        var knocks = new HashSet<SoundInstance>();
        for (var second = 0f; second < 12; second += 0.5f)
        {
            _game.Run(0.5f);
            knocks.UnionWith(Sounds.Playing);
        }
        Assert.InRange(knocks.Count, 3, 6);
    }
}

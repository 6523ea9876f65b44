using WrackleGame;

namespace Wrackle.Tests;

public sealed class EmitterTests : WaterTest
{
    static SoundEvent Sound(string name) => Assets.Get<SoundEvent>(name);

    [Fact]
    public void Loops_end_with_their_emitter_wherever_they_play_and_a_bell_rings_out()
    {
        var emitter = new SceneObject("Forge").Add<TonalEventEmitter>();
        emitter.Emit(Sound("forge_loop"), new SceneObject("Elsewhere"));
        emitter.Play(Sound("fire_loop"));
        emitter.Play(Sound("fire_loop"));
        emitter.Play(Sound("bell"));
        Game.Run(1);
        Assert.Equal((1, 1), (Playing("forge_loop"), Playing("fire_loop")));
        emitter.Destroy();
        Game.Run(1);
        Assert.Equal((0, 0, 1), (Playing("forge_loop"), Playing("fire_loop"), Playing("bell")));
    }

    [Fact]
    public void Stopping_all_spares_what_was_emitted()
    {
        var emitter = new SceneObject("Forge").Add<TonalEventEmitter>();
        emitter.Emit(Sound("forge_loop"));
        emitter.Play(Sound("fire_loop"));
        emitter.StopAllAndPlay(Sound("boil_loop"));
        Game.Run(1);
        Assert.Equal((1, 0, 1), (Playing("forge_loop"), Playing("fire_loop"), Playing("boil_loop")));
    }

    [Fact]
    public void A_unique_sound_waits_for_its_own_end()
    {
        var starts = 0;
        for (var frame = 0; frame < 6 * 60; frame++)
        {
            if (TonalUIEventEmitter.PlayEventReferenceUnique(Sound("bell"))) starts++;
            Game.Step();
        }
        Assert.Equal(2, starts);
    }

    [Fact]
    public void In_an_hour_all_pieces_play_and_none_twice_in_ten_minutes()
    {
        var settings = GameSettings.Instance!.AudioSettings;
        var playlist = new Playlist(null, new(0, 0), new Dice(3));
        var starts = new Dictionary<SoundInstance, float>();
        for (var time = 0f; time < 3600; time += 0.25f)
        {
            foreach (var instance in Sounds.Playing) starts.TryAdd(instance, time);
            playlist.Advance(0.25f, settings.Music);
            Game.Step(0.25f);
            Assert.True(Sounds.Playing.Count <= 1, "Two pieces play at once");
        }
        var pieces = starts.GroupBy(start => start.Key.Event, start => start.Value).ToList();
        Assert.Equal(settings.Music.Length, pieces.Count);
        foreach (var times in pieces) Assert.All(times.Zip(times.Skip(1)), pair => Assert.True(pair.Second - pair.First >= 599));
        Assert.True(starts.Count > 25, "Too much silence");
    }

    [Fact]
    public void A_gale_has_music_of_its_own_that_ends_when_the_sky_clears()
    {
        var settings = GameSettings.Instance!.AudioSettings;
        var playlist = new Playlist(null, new(0, 0), new Dice(1));
        string PlayedAfter(float seconds, string weather)
        {
            var pieces = settings.ReturnMusic(WorldRegionType.Rural, Assets.Get<Weather>(weather));
            for (var time = 0f; time < seconds; time += 0.25f)
            {
                playlist.Advance(0.25f, pieces);
                Game.Step(0.25f);
            }
            return Assert.Single(Sounds.Playing).Event.Name;
        }

        var first = PlayedAfter(20, "fair");
        Assert.Equal(first, PlayedAfter(20, "rain"));
        Assert.Equal("music_battened_down", PlayedAfter(20, "gale"));
        Assert.DoesNotContain(PlayedAfter(20, "fair"), new[] { first, "music_battened_down" });
    }
}

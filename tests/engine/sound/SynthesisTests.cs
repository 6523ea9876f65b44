namespace Wrackle.Tests;

public sealed class SynthesisTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_sound_of_the_game_is_clean_and_as_loud_as_the_others()
    {
        Content.Load();
        var faults = new System.Collections.Concurrent.ConcurrentBag<string>();
        var all = from sound in Assets.All<SoundEvent>()
                  from recipe in sound.Sounds
                  from take in Enumerable.Range(0, sound.Takes)
                  select (sound, recipe, take);
        Parallel.ForEach(all, made =>
        {
            var (sound, recipe, take) = made;
            var before = GC.GetAllocatedBytesForCurrentThread();
            using var wave = recipe.Render(take, !sound.IsOneShot);
            wave.ToPcm().Dispose();
            var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
            if (garbage > 3_000_000) faults.Add($"{sound} leaves {garbage / 1_000_000} MB for the garbage collector");
            var samples = wave.Left.Span.ToArray();
            var peak = samples.Max(MathF.Abs);
            if (peak is not (> 0.1f and < 0.9f)) faults.Add($"{sound} peaks at {peak}");
            if (Loudness.Measure(samples) is not (> -27 and < -21)) faults.Add($"{sound} has {Loudness.Measure(samples)} dB");
            var isAllAround = sound is { Bus: SoundBusKind.Sfx, IsSpatial: false, IsOneShot: false };
            if (isAllAround && !wave.IsStereo) faults.Add($"{sound} is the same in both ears");
            // Where a loop closes, or a sound breaks off, must be no click.
            var seam = MathF.Abs(samples[^1] - (sound.IsOneShot ? 0 : samples[0]));
            var largestStep = samples.Zip(samples.Skip(1), (a, b) => MathF.Abs(a - b)).Max();
            if (seam > (sound.IsOneShot ? 0.01f : largestStep)) faults.Add($"{sound} clicks at its end: {seam}");
        });
        Assert.Empty(faults);
    }

    [Fact]
    public void A_take_is_always_the_same_and_never_like_the_next()
    {
        Content.Load();
        var gull = Assets.Get<SoundEvent>("gull_long").Sounds[0];
        Assert.Equal(Take(0), Take(0));
        Assert.NotEqual(Take(0), Take(1));

        float[] Take(int take)
        {
            using var wave = gull.Render(take, loop: false);
            return wave.Left.Span.ToArray();
        }
    }

    [Fact]
    public void Music_is_read_as_it_is_written()
    {
        Content.LoadText("""
            MusicScore song:
              tempo: 60
              beats: 2
              form: [{section: verse}, {section: verse, players: drum}]
              sections:
              - {name: verse, chords: C | Am7, lines: [{players: flute, plays: "c4 [- g4] | . 1"}, {players: drum, plays: x x}]}
            """);
        var song = Assets.Get<MusicScore>("song");
        Assert.Equal(8, song.Seconds);
        Assert.Equal([("c4", 0, 1.5f), ("g4", 1.5f, 0.5f), ("1", 3, 1)],
            song.NotesOf("flute").Select(note => (note.Sign, note.Start, note.Length)));
        Assert.Equal(8, song.NotesOf("drum").Count());
        // From g upwards the strings of Am7 are g, a, c, e.
        Assert.Equal([67, 69, 72, 76],
            Enumerable.Range(1, 4).Select(i => song.NotesOf("flute").Last().Chord.String(i, lowest: 67)));
    }
}

/*
 * Plays the game and looks at which sounds are running and how loud they are, without needing a
 * speaker. The first two tests read the playing instances and their gains directly. The last one
 * has Mix add up the samples after every step, then checks the peak and the loudness of the whole
 * minute.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class AudioManagerTests : GameTest
{
    static AudioSettings Table => GameSettings.Instance!.AudioSettings;

    [Fact]
    public void Music_follows_the_opening_and_ends_with_the_game_scene()
    {
        StartGame();
        Assert.Contains(Sounds.Playing, instance => instance.Event == Table.StingerNewGame);
        Assert.True(Game.RunUntil(() => Sounds.Playing.Any(instance => Table.Music.Contains(instance.Event)), 60, frame: 0.25f));
        // Copied to a list, because these same instances are looked at again after the scene has
        // changed.
        var ofTheGame = Sounds.Playing.Where(instance => !instance.Event.IsOneShot).ToList();
        Assert.True(ofTheGame.Count >= 3);

        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Game.Run(6, frame: 0.25f);
        Assert.DoesNotContain(ofTheGame, instance => instance.IsPlaying);
    }

    [Fact]
    public void The_lapping_of_the_water_is_lost_as_the_camera_rises()
    {
        StartGame();
        Game.Run(5);
        // The loop is made of several sounds with a gain each: sound 1 has to fade out with
        // height, while sound 0 stays audible.
        var sea = Sounds.Playing.Single(instance => instance.Event.Name == "wave_loop");
        Assert.True(sea.Gain(1) > 0);
        Scenes.FindFirst<CameraZoomController>()!.DesiredZoomLevel = 1;
        Game.Run(5);
        Assert.Equal(0, sea.Gain(1), 0.001f);
        Assert.True(sea.Gain(0) > 0);
    }

    [Fact]
    public void A_minute_of_a_busy_town_neither_clips_nor_falls_silent()
    {
        StartGame();
        Game.Run(3);
        var near = new SceneObject("Near").Transform;
        near.Position = SoundListener.Current!.Transform.Position + Vector3.UnitZ * 12;
        var all = Assets.All<SoundEvent>().Where(sound => sound.IsSpatial).OrderBy(sound => sound.Name).ToList();
        foreach (var loop in all.Where(sound => !sound.IsOneShot)) AudioManager.Play(loop, near);
        // The fixed seed and the sorting by name make each run draw the same sounds.
        var (mix, dice) = (new Mix(), new Dice(1));
        all.RemoveAll(sound => !sound.IsOneShot);
        // 600 steps of 0.1 seconds make the minute, and a one-shot on every second step makes five
        // a second on top of the loops.
        for (var frame = 0; frame < 600; frame++)
        {
            if (frame % 2 == 0) AudioManager.Play(all[dice.Range(0, all.Count)], near);
            Game.Step(0.1f);
            mix.Record(0.1f);
        }
        Assert.InRange(mix.Samples.Max(MathF.Abs), 0.1f, 0.99f);
        // Checked second by second, since a silent stretch would not show in the peak of the
        // whole.
        Assert.All(mix.Samples.Chunk(SoundWave.Rate), second => Assert.InRange(Loudness.Measure(second), -45, -15));
    }

    /// <summary>What one speaker would play.</summary>
    sealed class Mix
    {
        readonly Dictionary<(SoundRecipe, int), float[]> _rendered = [];

        public List<float> Samples { get; } = [];

        /// <summary>
        /// Call it after a step of the same length: an instance's age is then the end of the block,
        /// and its start is found by going back from there.
        /// </summary>
        public void Record(float seconds)
        {
            var block = new float[SoundWave.Samples(seconds)];
            foreach (var instance in Sounds.Playing)
                for (var i = 0; i < instance.Event.Sounds.Count; i++)
                    if (instance.Gain(i) > 0) Add(block, instance, i, instance.Age - seconds * instance.Pitch);
            Samples.AddRange(block);
        }

        void Add(float[] block, SoundInstance instance, int sound, float from)
        {
            var (recipe, loops, gain) = (instance.Event.Sounds[sound], !instance.Event.IsOneShot, instance.Gain(sound));
            // Rendered once for each recipe and take, and copied, because the rendered sound is
            // disposed of when this block ends.
            if (!_rendered.TryGetValue((recipe, instance.Take), out var wave))
            {
                using var rendered = recipe.Render(instance.Take, loops);
                _rendered[(recipe, instance.Take)] = wave = rendered.Left.Span.ToArray();
            }
            for (var i = 0; i < block.Length; i++)
            {
                // The pitch sets how fast the wave is read. Past the end a loop wraps round, so
                // position 130 in a wave of 100 reads sample 30, while a one-shot adds nothing. A
                // sound that began during the block would start below zero and is read from its
                // beginning.
                var at = (int)(Math.Max(0, from) * SoundWave.Rate + i * instance.Pitch);
                if (loops || at < wave.Length) block[i] += wave[at % wave.Length] * gain;
            }
        }
    }
}

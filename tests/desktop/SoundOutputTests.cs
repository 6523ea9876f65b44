using WrackleDesktop;

namespace Wrackle.Tests;

/// <summary>What really comes out of the sound library, rendered into an array.</summary>
public sealed class SoundOutputTests : IDisposable
{
    readonly Headless _game = new();
    readonly SoundOutput _output;
    readonly SoundDevice _device = SoundDevice.Loopback(SoundWave.Rate);
    float _peak;

    public SoundOutputTests()
    {
        _output = new(_device);
        Content.LoadText("""
            kind: SoundEvent
            hum:
              loop: true
              near: 2
              far: 50
              sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Tone, pitch: [300]}]}]
            swell: {loop: true, fadeIn: 2, sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Tone, pitch: [200]}]}]}
            din: {loop: true, sounds: [{kind: SoundEffect, length: 1, layers: [{kind: Tone, pitch: [200]}]}]}
            SoundParameter dusk: {seconds: 1}
            Musician piper: {layers: [{kind: Tone}]}
            MusicScore tune:
              tempo: 240
              sections: [{name: all, chords: C, lines: [{players: piper, plays: c4 e4 g4 c5}]}]
              form: [{section: all}]
            two_bands:
              loop: true
              volume: 0.2
              sounds:
              - {kind: Arrangement, score: tune, players: [piper]}
              - {kind: Arrangement, score: tune, players: [piper], parameter: dusk, heard: [0, 1]}
            """);
    }

    public void Dispose()
    {
        _output.Dispose();
        _game.Dispose();
    }

    /// <summary>The power of what is heard on the left and on the right in the next half second.</summary>
    (float Left, float Right) Listen()
    {
        var (left, right) = (0f, 0f);
        var samples = new float[SoundWave.Rate / 30];
        for (var frame = 0; frame < 30; frame++)
        {
            _game.Step();
            _output.Frame();
            _device.Render(samples);
            _peak = Math.Max(_peak, samples.Max(MathF.Abs));
            for (var i = 0; i < samples.Length; i += 2)
                (left, right) = (left + samples[i] * samples[i], right + samples[i + 1] * samples[i + 1]);
        }
        return (left, right);
    }

    [Fact]
    public void A_bus_at_half_volume_leaves_a_quarter_of_the_power()
    {
        new SceneObject("ears").Add<SoundListener>();
        Sounds.Play(Assets.Get<SoundEvent>("hum"));
        Listen();
        var full = Listen().Left;
        Sounds.Bus("vca:/sfx")!.Volume = 0.5f;
        Listen();
        Assert.InRange(Listen().Left / full, 0.24f, 0.26f);
        Sounds.Bus("vca:/master")!.Volume = 0;
        Listen();
        Assert.Equal((0, 0), Listen());
    }

    [Fact]
    public void What_is_on_the_right_is_heard_on_the_right_also_when_the_ears_turn()
    {
        var ears = new SceneObject("ears").Add<SoundListener>();
        Sounds.Play(Assets.Get<SoundEvent>("hum"), new Vector3(20, 0, 0));
        Listen();
        var (left, right) = Listen();
        Assert.True(right > left * 3, $"left {left}, right {right}");
        ears.Transform.Rotation = Angles.FromEuler(0, 180, 0);
        Listen();
        (left, right) = Listen();
        Assert.True(left > right * 3, $"left {left}, right {right}");
    }

    [Fact]
    public void One_sound_is_as_loud_as_in_other_games_and_many_together_dont_clip()
    {
        new SceneObject("ears").Add<SoundListener>();
        Sounds.Play(Assets.Get<SoundEvent>("hum"));
        Listen();
        Assert.InRange(10 * MathF.Log10(Listen().Left / (SoundWave.Rate / 2)), -20, -10);

        for (var i = 0; i < 4; i++) Sounds.Play(Assets.Get<SoundEvent>("din"));
        Listen();
        Assert.InRange(_peak, 0.7f, 1.001f);
    }

    [Fact]
    public void A_loop_rises_as_evenly_as_it_is_written()
    {
        Sounds.Play(Assets.Get<SoundEvent>("swell"));
        Listen();
        var middle = Listen().Left;
        Listen();
        Assert.InRange(middle / Listen().Left, 0.15f, 0.5f);
    }

    [Fact]
    public void A_band_that_the_dusk_brings_in_keeps_step()
    {
        Sounds.SetParameter("dusk", 0);
        Sounds.Play(Assets.Get<SoundEvent>("two_bands"));
        Listen();
        var one = Listen().Left + Listen().Left;
        Sounds.SetParameter("dusk", 1);
        for (var i = 0; i < 3; i++) Listen();
        // The same notes at the same moment have twice the height, which is four times the power.
        Assert.InRange((Listen().Left + Listen().Left) / one, 3.9f, 4.1f);
    }

    [Fact]
    public void Without_a_device_all_is_silent_and_nothing_fails()
    {
        using var output = new SoundOutput(SoundDevice.Named("a device that isn't there"));
        var hum = Sounds.Play(Assets.Get<SoundEvent>("hum"))!;
        for (var frame = 0; frame < 30; frame++)
        {
            _game.Step(0.25f);
            output.Frame();
        }
        Assert.True(hum.IsHeard);
    }
}

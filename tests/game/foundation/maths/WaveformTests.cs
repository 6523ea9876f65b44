/*
 * Checks single waves at points where the value is known by heart, and a composite that sums its
 * waves before adding an offset.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class WaveformTests
{
    [Fact]
    public void Waves_swing_and_shift()
    {
        var wave = new Waveform { WaveLength = 4, Amplitude = 2 };
        Assert.Equal(2, wave.Evaluate(1), 1e-5);
        Assert.Equal(0, wave.Evaluate(2), 1e-5);

        // A sine that runs a quarter of a wave ahead is a cosine, which gives the offset something
        // exact to be compared with.
        var shifted = new Waveform { WaveLengthOffset = Waveform.Offset.FixedValue, FixedOffset = 0.25f };
        Assert.Equal(new Waveform { Function = WaveFormFunction.Cosine }.Evaluate(0.3f), shifted.Evaluate(0.3f), 1e-5);
        // Disabling silences the value offset too, so the result is 0 and not 5.
        Assert.Equal(0, new Waveform { Disabled = true, ValueOffset = 5 }.Evaluate(1));
    }

    /// <summary>
    /// The amplitudes add up to 2. Normalizing maps the sum from -2..2 to 0..1 before the offset of
    /// 10: at time 0 that is (0 + 2) / 4 = 0.5, hence 10.5.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 10)]
    [InlineData(false, 1, 12)]
    [InlineData(true, 0, 10.5f)]
    [InlineData(true, 1, 11)]
    [InlineData(true, 3, 10)]
    public void Waves_add_up(bool normalize, float time, float expected)
    {
        var weather = new CompositeWaveform
        {
            WaveForms = [new() { WaveLength = 4, Amplitude = 1.5f }, new() { WaveLength = 4, Amplitude = 0.5f }],
            Offset = 10,
            Normalize = normalize,
        };
        Assert.Equal(expected, weather.Evaluate(time), 1e-5);
    }
}

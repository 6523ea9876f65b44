namespace Keel;

/// <summary>A plucked string: a bent shape runs round in a loop as long as the string and loses its edges on the way.</summary>
public sealed class Pluck : SoundLayer
{
    [Authored] float _ring = 2;
    [Authored] float _brightness = 0.5f;
    [Authored] float _place = 0.2f;

    protected override float RingsOn => 0.06f;

    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        var hertz = pitch * _pitch[0];
        var soften = 0.5f - 0.4f * _brightness;
        var period = SoundWave.Rate / hertz - soften;
        var length = (int)(period - 0.1f);
        var rest = period - length;
        var tune = (1 - rest) / (1 + rest);
        var keep = MathF.Pow(0.001f, 1 / (hertz * _ring));

        var loop = Bend(length, ref noise);
        var (last, tuned, before) = (0f, 0f, 0f);
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            var here = loop[at];
            var soft = keep * ((1 - soften) * here + soften * last);
            // The all-pass fills in the part of a sample by which the loop is too short.
            tuned = tune * (soft - tuned) + before;
            (last, before) = (here, soft);
            loop[at] = tuned;
            sound[i] = here;
            if (++at == length) at = 0;
        }
    }

    /// <summary>The string as the finger leaves it, rounded by a soft fingertip.</summary>
    float[] Bend(int length, ref NoiseSource noise)
    {
        var loop = new float[length];
        var place = Math.Max(1, (int)(length * _place));
        var finger = new SoundFilter();
        finger.Tune(1200 + 7000 * _brightness);
        for (var lap = 0; lap < 2; lap++)
        {
            for (var i = 0; i < length; i++)
            {
                var shape = i < place ? 1 - _place : -_place;
                finger.Step(shape + 0.12f * noise.Next());
                loop[i] = finger.Low;
            }
        }
        // A string that hangs a little to one side would thump.
        var middle = loop.Average();
        for (var i = 0; i < length; i++) loop[i] -= middle;
        return loop;
    }
}

namespace Keel;

/// <summary>
/// Rope and wood under strain: they stick and slip, and every slip knocks on the wood. The pitch is slips a second.
/// </summary>
public sealed class Creak : SoundLayer
{
    [Authored] float[] _wood = [310, 720, 1450];

    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        var bodies = new SoundFilter[_wood.Length];
        for (var body = 0; body < bodies.Length; body++) bodies[body].Tune(_wood[body], 0.08f);
        var next = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            var slip = 0f;
            if (i >= next)
            {
                next = i + SoundWave.Rate / (pitch * SoundCourse.At(_pitch, i / (float)sound.Length)) * noise.Between(0.8f, 1.2f);
                slip = noise.Between(8, 16);
            }
            for (var body = 0; body < bodies.Length; body++)
            {
                bodies[body].Step(slip);
                sound[i] += bodies[body].Band;
            }
        }
    }
}

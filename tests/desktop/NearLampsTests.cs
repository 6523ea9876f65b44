/*
 * Moves a camera past a row of lamps in steps of 0.1 and compares each lamp's brightness with the
 * step before, while NearLamps may fill only four places for twelve lamps.
 */
using WrackleDesktop;

namespace Wrackle.Tests;

public class NearLampsTests : HeadlessTest
{
    [Fact]
    public void No_lamp_jumps_on_or_off_while_the_camera_passes_along_a_row()
    {
        const int Lamps = 12, Most = 4, Gap = 5;
        for (var i = 0; i < Lamps; i++)
        {
            // As 7 and 12 share no factor, each place gets one lamp, but out of order: 0, 35, 10,
            // 45 and so on.
            var lamp = new SceneObject("Lamp").Add<Light>();
            (lamp.Transform.Position, lamp.Color, lamp.Intensity) = (new(i * 7 % Lamps * Gap, 0, 0), Color.White, 1);
        }
        // The small scale widens the view to about 1000 units either way, so no lamp is culled.
        var everything = new Frustum(Matrix4x4.CreateScale(0.001f));

        var before = Brightness(0);
        for (var x = 0.1f; x < Lamps * Gap; x += 0.1f)
        {
            var now = Brightness(x);
            Assert.InRange(now.Zip(before, (a, b) => Math.Abs(a - b)).Max(), 0, 0.15f);
            Assert.Equal(1, now.Max(), 0.001f);
            before = now;
        }

        float[] Brightness(float x)
        {
            var (data, brightness) = (new SceneData { AmbientAbove = Vector4.One }, new float[Lamps]);
            NearLamps.Fill(ref data, new(x, 0, 0), everything, Most);
            // Results are stored by the lamp's position, not its slot, so a lamp that changes
            // slots is still compared with itself. Lamps left out stay at 0.
            for (var i = 0; i < Most; i++) brightness[(int)data.LampPlaces[i].X / Gap] = data.LampColors[i].X;
            return brightness;
        }
    }
}

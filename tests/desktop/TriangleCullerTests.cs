using WrackleDesktop;

namespace Wrackle.Tests;

public class TriangleCullerTests
{
    const int Side = 100;

    /// <summary>A point's x and y are its pixels when its z is 1, and it lies behind the camera when z is negative.</summary>
    static readonly Matrix4x4 ToClip = new(2f / Side, 0, 0, 0, 0, 2f / Side, 0, 0, -1, -1, 0, 1, 0, 0, 0, 0);

    [Theory]
    [InlineData("facing us", 10, 10, 10, 20, 20, 10, 1, "012")]
    [InlineData("facing away", 10, 10, 20, 10, 10, 20, 1, "")]
    [InlineData("beside the image", 101, 10, 101, 20, 120, 10, 1, "")]
    [InlineData("below the image", 10, -20, 10, 0.2f, 20, -20, 1, "")]
    [InlineData("over the last pixel", 99.2f, 99.2f, 99.2f, 150, 150, 99.2f, 1, "012")]
    [InlineData("around the whole image", -500, -500, -500, 2000, 2000, -500, 1, "012")]
    [InlineData("between two columns of pixels", 10.6f, 10, 10.6f, 90, 11.4f, 10, 1, "")]
    [InlineData("tiny, on a pixel's centre", 10.4f, 10.4f, 10.4f, 10.7f, 10.7f, 10.4f, 1, "012")]
    [InlineData("reaching behind the camera", 10, 10, 20, 10, 10, 20, -1, "012")]
    public void Only_what_can_colour_a_pixel_is_kept(
        string what, float ax, float ay, float bx, float by, float cx, float cy, float cz, string expected)
    {
        Vector3[] corners = [new(ax, ay, 1), new(bx, by, 1), new(cx, cy, cz)];
        var mesh = new Mesh([.. corners.Select(corner => new MeshVertex { Position = corner })], [0, 1, 2]);

        var kept = string.Concat(new TriangleCuller().Cull(mesh, ToClip, new(Side)).ToArray());

        Assert.Equal((what, expected), (what, kept));
    }
}

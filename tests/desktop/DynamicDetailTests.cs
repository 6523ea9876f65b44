using WrackleDesktop;

namespace Wrackle.Tests;

public class DynamicDetailTests
{
    static View From(float x) => new(Matrix4x4.Identity, new(x, 0, 0), Vector3.Zero, Quaternion.Identity, -1);

    [Fact]
    public void Detail_follows_a_moving_view_and_rests_while_the_view_does()
    {
        var detail = new DynamicDetail();
        for (var x = 0; x < 20; x++) Fit(x, trianglesPerSquareMetre: 20);
        var far = detail.FineWithin;
        for (var x = 20; x < 50; x++) Fit(Math.Min(x, 39), trianglesPerSquareMetre: 5);
        var near = detail.FineWithin;
        Assert.Equal(2 * far, near, 1f);

        // People come and go; then a whole quarter is finished.
        for (var i = 0; i < 200; i++) Fit(39, trianglesPerSquareMetre: i % 20 < 10 ? 4 : 6.5f);
        Assert.Equal(near, detail.FineWithin, 0.1f);
        for (var i = 0; i < 20; i++) Fit(39, trianglesPerSquareMetre: 20);
        Assert.Equal(far, detail.FineWithin, 1f);

        void Fit(float x, float trianglesPerSquareMetre) =>
            detail.Fit(From(x), (int)(trianglesPerSquareMetre * detail.FineWithin * detail.FineWithin));
    }
}

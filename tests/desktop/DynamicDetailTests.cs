/*
 * Checks how DynamicDetail fits its FineWithin radius to the density of a town. Fit reports a
 * made-up triangle count, density times radius squared, so each radius shapes the next count until
 * it settles. Travel moves the view for twenty fits, rests it for twenty and returns the settled
 * radius, which the tests compare.
 */
using WrackleDesktop;

namespace Wrackle.Tests;

public class DynamicDetailTests
{
    const float LargeTown = 60, Town = 15, Raft = 4;

    readonly DynamicDetail _detail = new();
    int _place;

    [Fact]
    public void Detail_follows_a_moving_view_and_rests_while_the_view_does()
    {
        var far = Travel(LargeTown);
        var near = Travel(Town);
        // A quarter of the density, 15 against 60, reaches the same triangle count at twice the
        // radius.
        Assert.Equal(2 * far, near, 1f);

        // People come and go; then a whole quarter is finished.
        for (var i = 0; i < 200; i++) Fit(i % 20 < 10 ? Town * 0.8f : Town * 1.3f);
        Assert.Equal(near, _detail.FineWithin, 0.1f);
        // Density rises fourfold here, which is enough to halve the radius although the view
        // rests.
        for (var i = 0; i < 20; i++) Fit(LargeTown);
        Assert.Equal(far, _detail.FineWithin, 1f);
    }

    [Fact]
    public void A_fast_machine_shows_more_of_the_next_view_and_a_slow_one_less_of_this()
    {
        var first = Travel(LargeTown);
        for (var i = 0; i < 20; i++)
        {
            _detail.TakeBack();
            Fit(LargeTown);
        }
        // Taking back changes nothing while the view rests; the gain of 5 to 20 percent shows only
        // after the next journey.
        Assert.Equal(first, _detail.FineWithin);
        var more = Travel(LargeTown);
        Assert.InRange(more, 1.05f * first, 1.2f * first);

        Assert.True(_detail.TryKeep(0.5f));
        for (var i = 0; i < 20; i++) Fit(LargeTown);
        Assert.Equal(first, _detail.FineWithin, 0.1f);
    }

    [Fact]
    public void A_small_town_keeps_its_boards_on_the_slowest_machine()
    {
        var all = Travel(Raft);
        Assert.False(_detail.TryKeep(0.3f));
        Assert.Equal(all, Travel(Raft));
    }

    float Travel(float trianglesPerSquareMetre)
    {
        for (var i = 0; i < 40; i++)
        {
            // The place carries on from call to call, so each journey starts with a view that
            // moves.
            if (i < 20) _place++;
            Fit(trianglesPerSquareMetre);
        }
        return _detail.FineWithin;
    }

    void Fit(float trianglesPerSquareMetre) => _detail.Fit(
        new(Matrix4x4.Identity, new(_place, 0, 0), Vector3.Zero, Quaternion.Identity, -1),
        (int)(trianglesPerSquareMetre * _detail.FineWithin * _detail.FineWithin));
}

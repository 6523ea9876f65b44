/*
 * Checks the helpers that move scroll views: following the gamepad's selection, scrolling by
 * stick, returning to the start, zooming by wheel and lending a scrollbar. Each test authors a
 * small template with one helper on it, posts input or calls the helper, lets game time run and
 * reads the position or scale. The three list tests build theirs with AddList and measure with
 * Top.
 */
using WrackleGame;
using static Keel.PadButton;

namespace Wrackle.Tests;

public sealed class ScrollTests : WidgetTest
{
    /// <summary>20 rows of 40 in a view of 200.</summary>
    RectTransform AddList(string scroller)
    {
        // Twenty rows of 40 make 800, and the view shows 200, so the list can scroll by 600 at
        // most. That is the 600 expected at its end.
        var rows = string.Join(", ", Enumerable.Range(0, 20).Select(i => $"/R{i}: {{ size: 0 40, box: row, Button: {{}} }}"));
        var list = Author($$"""
            Template rows:
              pin: MiddleCenter
              size: 300 200
              scroll: 0
              {{scroller}}
              at /Content: { SelectableGroup: { navigationAxis: Vertical }, {{rows}} }
            """);
        Game.Step();
        Game.Step();
        return list;
    }

    /// <summary>
    /// How far the content has been pushed up: 0 at the start of the list, 600 at its end.
    /// </summary>
    static float Top(RectTransform list) => list.SceneObject.Get<ScrollView>()!.Content!.AnchoredPosition.Y;

    [Fact]
    public void The_list_glides_to_what_the_gamepad_selects_and_rests_while_that_is_in_view()
    {
        var list = AddList("ScrollRectSelectionScroller: { padding: 0 }");
        // R0 to R4 are 5 * 40 = 200 high and just fill the view, so nothing moves before R5 is
        // selected.
        Tap(Down, Down, Down, Down);
        Assert.Equal(("R4", 0), (Selected, Top(list)));
        Tap(Down);
        // The tap takes only two steps, so the glide must be under way but not finished. R5 ends
        // at 240, hence the 40 it comes to rest at.
        Assert.InRange(Top(list), 0.1f, 39.9f);
        Game.Run(0.3f);
        Assert.Equal(40, Top(list), 0.01f);
        // The view now spans 40 to 240 and R4 spans 160 to 200, so going back to it moves nothing.
        Tap(Up);
        Game.Run(0.3f);
        Assert.Equal(40, Top(list), 0.01f);
        // No time runs before the check: SnapTo must jump at once, to 800 - 200 = 600.
        list.SceneObject.Get<ScrollRectSelectionScroller>()!.SnapTo(Find<Button>("R19").SceneObject);
        Assert.Equal(600, Top(list), 0.01f);
    }

    [Fact]
    public void A_stick_scrolls_at_its_speed_also_while_time_stands_still()
    {
        Clock.TimeScale = 0;
        var list = AddList("ScrollRectAxisScroller: {}");
        // One event is enough, as the stick keeps its value until another arrives. Two steps of
        // 0.1 seconds give 102.4, about 512 a second, so three seconds more would pass the end and
        // must stop at 600.
        Devices.Post(new PadAxisEvent(1, PadAxis.RightY, -1));
        Game.Step(0.1f);
        Game.Step(0.1f);
        Assert.Equal(2 * 51.2f, Top(list), 1f);
        Game.Run(3);
        Assert.Equal(600, Top(list), 0.01f);
    }

    [Fact]
    public void A_list_that_opens_again_shows_its_start()
    {
        var list = AddList("ScrollRectHelper: {}");
        list.SceneObject.Get<ScrollView>()!.NormalizedPosition = default;
        Assert.Equal(600, Top(list), 0.01f);
        list.SceneObject.SetActive(false);
        list.SceneObject.SetActive(true);
        Game.Step();
        Assert.Equal(0, Top(list), 0.01f);
    }

    [Fact]
    public void The_wheel_enlarges_a_map_about_the_pointer()
    {
        var map = Author("""
            Template map:
              pin: MiddleCenter
              size: 400 400
              Mask: {}
              ScrollView: { content: /Paper, horizontal: true }
              ScrollRectZoomHandler: {}
              /Paper: { size: 1600 800, box: paper, /Town: { anchoredPosition: 100 50, size: 20 20, box: slot } }
            """);
        Game.Step();
        Game.Step();
        var paper = (RectTransform)map.Children[0];
        // At a scale of 0.5 the paper's height of 800 just fills the view of 400. The map opens at
        // 0.625, and one notch of the wheel brings it to 0.675.
        Assert.Equal(0.5f + 0.5f * 0.25f, paper.LocalScale.X, 0.001f);
        var town = MiddleOf(Find<Image>("Town"));
        Devices.Post(new MouseMoved(town, new(1, 1)));
        Devices.Post(new MouseWheel(new(0, 1), town));
        Game.Step();
        Assert.Equal(0.5f + 0.5f * 0.35f, paper.LocalScale.X, 0.001f);
        // The town lay under the pointer, so zooming about the pointer must leave it there.
        Assert.True(Vector2.Distance(town, MiddleOf(Find<Image>("Town"))) < 0.5f);
        // Twenty notches in a single step ask for far more than is left and must stop at the lower
        // limit.
        for (var i = 0; i < 20; i++) Devices.Post(new MouseWheel(new(0, -1), town));
        Game.Step();
        Assert.Equal(0.5f, paper.LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_list_within_a_list_borrows_its_bar_while_it_is_shown()
    {
        Author("""
            Template nest:
              pin: MiddleCenter
              size: 400 400
              /Outer: { size: 300 200, scroll: 0, at /Content: { /Row: { size: 0 800, box: row } } }
              /Inner:
                active: false
                size: 200 100
                ScrollView: { content: /Inner/All }
                ScrollRectScrollbarThief: { thief: /Inner, victim: /Outer }
                /All: { size: 200 400, box: paper }
            """);
        Game.Step();
        var (outer, inner) = (Find<ScrollView>("Outer"), Find<ScrollView>("Inner"));
        var bar = outer.VerticalBar;
        inner.SceneObject.SetActive(true);
        Game.Step();
        Assert.Equal((null, bar), (outer.VerticalBar, inner.VerticalBar));
        // The borrowed bar moves only the inner list to its end; the outer one stays at its start,
        // 1.
        bar!.Value = 0;
        Assert.Equal((1, 0), (outer.NormalizedPosition.Y, inner.NormalizedPosition.Y));
        // The bar must go back as soon as the inner list is hidden, without waiting for a step.
        inner.SceneObject.SetActive(false);
        Assert.Equal((bar, null), (outer.VerticalBar, inner.VerticalBar));
    }
}

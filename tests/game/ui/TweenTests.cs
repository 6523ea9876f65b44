/*
 * Checks that UI animations end exactly where they should. The tests author a small template,
 * start the animation from code, run the game past its duration and compare the final values. They
 * cover a Tween that is replayed and inverted, a UITweener that starts its next slide from its own
 * finish event, and a button image whose colour must survive being hidden.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TweenTests : WidgetTest
{
    [Fact]
    public void A_tween_played_forward_twice_returns_to_where_it_began()
    {
        var sign = Author("""
            Template swelling:
              LayoutElement: { minWidth: 10, minHeight: 20 }
              Tween:
                duration: 0.2
                propertyTweeners:
                  - { kind: TransformScaleTweener, transform: /, to: 2 }
                  - { kind: LayoutElementTweener, layoutElement: /, minWidthRange: 10 50, minHeightRange: 20 80 }
            """);
        var (tween, room) = (sign.SceneObject.Get<Tween>()!, sign.SceneObject.Get<LayoutElement>()!);
        (float, float, float) Play(bool invert)
        {
            tween.Play(invert);
            // 0.3 seconds outlast the duration of 0.2, so the values read are final ones.
            Game.Run(0.3f);
            return (sign.LocalScale.X, room.MinWidth, room.MinHeight);
        }
        // The second forward run must end at 2, 50 and 80 again and not build on the first. Only
        // then does the inverted run lead back to 1, 10 and 20.
        Play(false);
        Assert.Equal((2, 50, 80), Play(false));
        Assert.Equal((1, 10, 20), Play(true));
    }

    [Fact]
    public void A_slide_ends_at_its_place_and_may_start_the_next()
    {
        var hatch = Author("""
            Template hatch:
              UITweener:
                tweens:
                  - { type: Entry, targetPosition: 100 0, duration: 0.4 }
                  - { type: Exit, targetPosition: 100 -50, duration: 0.4 }
            """);
        var tweener = hatch.SceneObject.Get<UITweener>()!;
        List<Vector2> ends = [];
        tweener.FinishedTween.Add(() =>
        {
            // The place is noted before the next slide starts. The count lets only the first
            // finish start another, or the exit would restart itself without end.
            ends.Add(hatch.AnchoredPosition);
            if (ends.Count == 1) tweener.Play(UITweener.Type.Exit);
        });
        tweener.Play(UITweener.Type.Entry);
        Game.Run(0.2f);
        // Half of the 0.4 seconds has passed; the wide band around 50 leaves room for easing.
        Assert.InRange(hatch.AnchoredPosition.X, 35, 65);
        Game.Run(1);
        Assert.Equal([new(100, 0), new(100, -50)], ends);
    }

    [Fact]
    public void An_image_hidden_under_the_pointer_comes_back_in_its_own_colour()
    {
        var sign = Author("""
            Template sign:
              Image: {}
              ButtonTransitions: { targetImage: / }
            """).SceneObject;
        sign.Get<ButtonTransitions>()!.Highlight();
        Assert.Equal(0.8f, sign.Get<Image>()!.Color.R);
        // Hiding the image while it is highlighted must undo the tint of 0.8, with no call to end
        // the highlight.
        sign.SetActive(false);
        sign.SetActive(true);
        Assert.Equal(Color.White, sign.Get<Image>()!.Color);
    }
}

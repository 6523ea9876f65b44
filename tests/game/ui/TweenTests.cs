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
            Game.Run(0.3f);
            return (sign.LocalScale.X, room.MinWidth, room.MinHeight);
        }
        Play(false);
        Assert.Equal((2, 50, 80), Play(false));
        Assert.Equal((1, 10, 20), Play(true));
    }
}

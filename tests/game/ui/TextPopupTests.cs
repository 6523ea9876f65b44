/*
 * Checks that text popups rise and vanish by play time, stand still during a pause and are taken
 * from a pool.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TextPopupTests : GameTest
{
    [Fact]
    public void A_text_rises_for_a_second_of_play_and_is_used_again()
    {
        StartGame();
        var first = TextPopup.Spawn(new(1, 2, 3), "+5");
        var second = TextPopup.Spawn(default, "-1");
        Assert.NotSame(first, second);
        Game.Run(0.5f);
        Assert.Equal((1, 7, 3),
            (first.Transform.Position.X, MathF.Round(first.Transform.Position.Y), first.Transform.Position.Z));
        GameManager.UIManager!.PauseGame(UIState.Paused);
        Game.Run(2);
        Assert.Equal((true, 7), (first.SceneObject.ActiveSelf, MathF.Round(first.Transform.Position.Y)));
        GameManager.UIManager.UnpauseGame();
        // Play time is now 0.5 + 0.6 = 1.1 seconds; the two paused seconds don't count, or the
        // popup would have vanished earlier.
        Game.Run(0.6f);
        Assert.False(first.SceneObject.ActiveSelf || second.SceneObject.ActiveSelf);
        Assert.Contains(TextPopup.Spawn(default, "new"), new[] { first, second });
    }
}

/*
 * Runs fades alone and side by side and checks the cover they leave and what Fade.InOut answers.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class FadeTests : WidgetTest
{
    [Fact]
    public void A_fade_in_another_routine_stays_covered_and_never_frees_the_running_one()
    {
        var cover = Assets.Get<Template>("fade").Root.Instantiate().GetInChildren<Image>()!;
        Routines.Start(Fade.FadeInCoroutine(0.2f));
        Game.Run(1);
        Assert.Equal((Color.Black, true), (cover.Color, cover.TakesPointer));
        Routines.Start(Fade.FadeOutCoroutine(0.2f));
        Game.Run(1);
        Assert.False(cover.Enabled);

        var nested = Routines.Start(Fade.FadeInOutRoutine(Color.White, 0.2f, null, null));
        // InOut starts although nested is running, and the end of nested doesn't free InOut's own
        // place, so the second call is refused while the first still runs.
        Assert.True(Fade.InOut(null, null));
        Assert.True(Game.RunUntil(() => nested.IsDone));
        Assert.False(Fade.InOut(null, null));
    }
}

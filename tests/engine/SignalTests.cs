namespace Wrackle.Tests;

public sealed class SignalTests : HeadlessTest
{
    sealed class Ear : Component
    {
        public int Heard;

        public void Listen(Signal signal, int loudness)
        {
            signal.Add(() => Heard++);
            signal.Add(() => Heard += loudness);
            foreach (var echo in new[] { 100 }) signal.Add(() => Heard += echo + loudness);
        }
    }

    [Fact]
    public void A_listener_ends_with_its_owner_whatever_it_captured_and_leaves_the_list()
    {
        var (signal, gone, staying) = (new Signal(), new SceneObject("gone").Add<Ear>(), new SceneObject("staying").Add<Ear>());
        gone.Listen(signal, 10);
        staying.Listen(signal, 10);
        gone.SceneObject.Destroy();
        signal.Raise();
        Assert.Equal((0, 121, 3), (gone.Heard, staying.Heard, signal.Count));
    }

    [Fact]
    public void A_signal_that_is_never_raised_does_not_collect_the_dead()
    {
        var signal = new Signal();
        for (var i = 0; i < 200; i++)
        {
            var ear = new SceneObject("ear").Add<Ear>();
            ear.Listen(signal, i);
            ear.SceneObject.Destroy();
        }
        Assert.InRange(signal.Count, 0, 12);
    }
}

namespace Wrackle.Tests;

public sealed class TimelineTests : HeadlessTest
{
    [Fact]
    public void A_copy_plays_on_its_own_objects_waits_at_a_mark_and_goes_on_to_its_end()
    {
        Content.LoadText("""
            Template launch:
              Timeline:
                playsAtOnce: true
                steps:
                  - { kind: SwitchStep, at: 1.5, target: /Flame }
                  - { kind: MoveStep, at: 0, duration: 2, target: /Rocket, position: 0 10 0, isEased: false }
                  - { kind: MarkStep, at: 1, name: wait }
              /Rocket: {}
              /Flame: { active: false }
            """);
        var timeline = Assets.Get<Template>("launch").Root.Instantiate().Get<Timeline>()!;
        var (rocket, flame) = (timeline.Transform.GetChild(0), timeline.Transform.GetChild(1).SceneObject);
        timeline.MarkReached.Add(_ => timeline.Pause());

        Game.Run(3);
        Assert.Equal((1, 5, false), (timeline.Time, rocket.Position.Y, flame.ActiveSelf));
        timeline.Resume();
        Game.Run(3);
        Assert.Equal((timeline.Duration, 10, true, false),
            (timeline.Time, rocket.Position.Y, flame.ActiveSelf, timeline.IsPlaying));
    }
}

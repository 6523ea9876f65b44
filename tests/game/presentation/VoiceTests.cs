using WrackleGame;

namespace Wrackle.Tests;

public sealed class VoiceTests
{
    [Fact]
    public void A_drifter_hums_when_idle_and_answers_in_his_own_voice_where_he_stands()
    {
        using var town = Town.Start(drifters: 1);
        var drifter = town.Drifters[0];
        var voice = drifter.Descriptor.VoicePack!;
        town.RunUntil(() => Sounds.Playing.Any(sound => sound.Event == voice.IdlingSounds), maxSeconds: 400);

        new AgentEvent(GameEventType.AgentStartProject, drifter).Dispatch();
        var answer = Sounds.Playing.Last(sound => sound.Event == voice.StartTaskSounds);
        Assert.True(answer.Position.Near(drifter.Transform.Position));
    }

    [Fact]
    public void A_button_clicks_once_and_borrows_the_sounds_that_it_lacks()
    {
        using var town = Town.Start(drifters: 0, content: """
            Template loud: { button: { icon: bell }, GUIAudio: { onClick: bell, onPointerEnter: hammer } }
            """);
        var audio = Assets.Get<Template>("loud").Root.Instantiate().Get<GUIAudio>()!;
        town.Game.Step();
        audio.Get<Button>()!.Clicked.Raise();
        audio.OnPointerClick(null!);
        audio.OnToggleValueChanged(false);
        audio.OnSelect(null!);
        var heard = Sounds.Playing.Select(sound => sound.Event.Name).Where(name => name is "bell" or "hammer");
        Assert.Equal(["bell", "bell", "hammer"], heard.Order());
    }
}

namespace WrackleGame;

/// <summary>Announces a message as picked. The radio itself follows only those of its own list.</summary>
public sealed class TriggerableRadioMessage : ScenarioTriggerableBase
{
    [Authored] RadioMessageProperties _radioMessage = null!;

    protected override object? Subject => _radioMessage;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        RadioMessageEvent.DispatchReceived(new(_radioMessage));
        return true;
    }
}

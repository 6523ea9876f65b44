namespace WrackleGame;

/// <summary>The messages that the town's radio receives. It outlives scenes.</summary>
public sealed class RadioMessagesManager
{
    public void Initialize() { }

    public void Clear() { }
}

/*
 * Carries a new label or progress value for a load; the constructor used picks the event type, and
 * the other property keeps its default.
 */
using System.Collections;

namespace WrackleGame;

public sealed class LoadingEvent : GameEvent
{
    public LoadingEvent(string label) : base(GameEventType.LoadingUpdateLabel) => Label = label;

    public LoadingEvent(float progress) : base(GameEventType.LoadingUpdateProgress) => Progress = progress;

    public float Progress { get; }

    public string Label { get; } = "";
}

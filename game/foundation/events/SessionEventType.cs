namespace WrackleGame;

/// <summary>What the session announces. Content stores the numbers.</summary>
public enum SessionEventType
{
    SessionStart = 0,
    SessionEnd = 1,
    ReportBug = 100,
}

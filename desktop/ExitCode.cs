namespace WrackleDesktop;

/// <summary>Why the game can't begin, in a sentence for the player.</summary>
sealed class RefusalException(int exitCode, string reason) : Exception(reason)
{
    public int ExitCode => exitCode;
}

static class ExitCode
{
    public const int Fine = 0;
    public const int Crashed = 1;
    public const int WrongOptions = 2;

    /// <summary>There is no display, or none that can show the game.</summary>
    public const int NoWindow = 3;
}

using System.Diagnostics;
using WrackleGame;

namespace WrackleDesktop;

/// <summary>
/// What the options ask of the running game, one thing after the other: to open the newest save and, when nobody plays, to
/// measure the frames, take a picture and end.
/// </summary>
sealed class Agenda(Options options)
{
    /// <summary>Of the time to wait. The first frames compile shaders and send meshes: they say nothing about play.</summary>
    const float UnmeasuredShare = 0.4f;

    readonly FrameStatistics _statistics = new();
    readonly Stopwatch _waited = new();
    bool _isContinuing = options.Continue, _measures;

    /// <summary>Until all that was asked for is done. A player may then go on.</summary>
    public bool IsUnattended { get; private set; } = options.Shot is not null || options.Stats || options.Quit;

    bool IsLoadingSave => options.Continue && !_measures && LoadingScreen.IsLoading;

    public void Begin() => _waited.Start();

    /// <summary>Call after each frame, before its image is shown.</summary>
    public void Follow(double seconds, GameWindow window, FramePainter painter)
    {
        if (_measures) _statistics.Add(seconds, painter.SubmissionSeconds);
        if (_isContinuing) _isContinuing = !TryContinue();
        else if (IsLoadingSave) _statistics.LoadSeconds += seconds;
        // The seconds of --after count from when there is something to see.
        if (_isContinuing || IsLoadingSave) _waited.Restart();

        var waited = _waited.Elapsed.TotalSeconds;
        if (IsUnattended && waited >= options.After) Finish(window);
        if (_measures || waited < options.After * UnmeasuredShare) return;
        _measures = true;
        _statistics.Start();
    }

    void Finish(GameWindow window)
    {
        if (options.Stats) Console.WriteLine(_statistics);
        if (options.Shot is { } shot) Screenshot.Save(window.Gl, shot);
        if (options.Quit) App.Quit();
        IsUnattended = false;
    }

    /// <summary>False until the main menu stands and has told a player its news: the newest save may be damaged.</summary>
    bool TryContinue()
    {
        if (LoadingScreen.IsLoading || App.IsDataFolderShared || Scenes.FindFirst<MainMenu>() is not { } menu) return false;
        if (IsUnattended && !Session.TryGetMostRecentlySavedRun(out _))
            throw new RefusalException(ExitCode.WrongOptions, Session.Runs.Count == 0
                ? $"There is no save to continue in {App.DataFolder}."
                : $"None of the saves in {App.DataFolder} can be loaded.");
        if (!IsUnattended && !menu.HasToldNews) return false;
        menu.ContinueMostRecentSave();
        // Else there was something to tell first. Without any save the player goes on from the menu.
        return LoadingScreen.IsLoading || !Session.TryGetMostRecentlySavedRun(out _);
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Loads one doubtful file after another in the same program, and plays on a little with each that is let in.</summary>
sealed class SaveTrial(string soundSave) : IDisposable
{
    const float SecondsPlayed = 12;

    readonly Voyage _voyage = new(new(From: soundSave));
    string? _path;

    /// <summary>Refused, the player reads why. Faults are what went wrong with a town that was let in.</summary>
    public (bool IsRefused, List<string> Faults) Try(byte[] file)
    {
        var run = Session.Profile!.Runs.Single();
        // The town that was played on may have been saved into a file of its own.
        _path ??= run.Saves.Single().Path;
        File.WriteAllBytes(_path, file);
        run.FindSaves();
        var save = run.Saves.Single(save => save.Path == _path);
        _voyage.Errors.Clear();
        try
        {
            if (save.Check() != SaveProblem.None) return (true, []);
            _voyage.Load(() => run.Load(save));
            if (Scenes.FindFirst<LoadingFailureView>().Exists() && LoadingScreen.IsShown)
                return Leave(true, save.FindProblem() == SaveProblem.Damaged ? [] : ["The save isn't marked as damaged"]);
            // What can't be restored is logged and left out: the rest must hold together without it.
            _voyage.Errors.RemoveAll(error => !error.Contains("   at "));
            PlayOn();
        }
        catch (Exception error) { Log.Exception(error); }
        return _voyage.Errors.Count == 0 ? (false, []) : Leave(false, [.. _voyage.Errors]);
    }

    public void Dispose() => _voyage.Dispose();

    // What a broken town still logs mustn't count against the next.
    (bool, List<string>) Leave(bool isRefused, List<string> faults)
    {
        _voyage.Load(LoadingFailureView.MainMenuButtonClick);
        return (isRefused, faults);
    }

    void PlayOn()
    {
        if (GameSpeedManager.GameSpeed != GameSpeed.Paused) GameSpeedManager.SetGameSpeed(GameSpeed.Four, sendEvent: true);
        _voyage.Game.Run(SecondsPlayed / 4, frame: 0.1f);
        _voyage.Audit();
        if (!PersistenceManager.TryGetSaveData(out _)) Log.Error("The town can't be saved again");
    }
}

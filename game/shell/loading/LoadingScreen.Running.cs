using System.Collections;

namespace WrackleGame;

/// <summary>How a load runs, from the first frame to the game's start or the failure view.</summary>
public partial class LoadingScreen
{
    const float TasksBegin = 0.05f, TasksEnd = 0.95f;
    const float IconsEnd = 0.9f;
    const float SecondsToUncover = 0.7f;

    IEnumerator LoadSceneRoutine(string sceneName)
    {
        GameEvent.Dispatch(GameEventType.GameStartedLoading);
        // Nothing of the old scene keeps listening.
        GameEventDispatcher.RemoveAllGameEventListeners();
        while (!Settings.IsInitialized) yield return null;
        yield return AwaitIcons();
        Session.Profile?.BeginRun();
        yield return null;

        var load = Scenes.LoadInSteps(sceneName);
        while (!load.IsDone)
        {
            SetProgress(TasksBegin + load.Progress * 0.05f);
            yield return null;
        }
        if (load.Error is { } error)
        {
            Fail(error);
            yield break;
        }
        SetProgress(0.1f);
        yield return null;

        yield return RunRootTasks();
        // What nothing uses any more goes at once, not in the middle of the first day. Without a window nobody sees it go.
        if (Models.IsOpen) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SetProgress(1);
        _rootTasks.Clear();
        _subtasks.Clear();
        SceneObject.SetActive(false);
        Fade.Uncover(_ground.Color, SecondsToUncover);
        IsLoading = false;
        GameEventDispatcher.Dispatch(GameEventType.LoadingCompleted);
        GameManager.StartGame();
    }

    // The scene would show empty buttons, and its own models would wait for all others.
    IEnumerator AwaitIcons()
    {
        while (Icons.PaintingProgress is { } painted)
        {
            _filledBefore = painted * IconsEnd;
            SetProgress(0);
            _firstStartNote.OrNull()?.SetActive(painted > 0);
            yield return null;
        }
        _firstStartNote.OrNull()?.SetActive(false);
    }

    IEnumerator FadeTaskRoutine(Color fadeColor, float fadeDuration)
    {
        yield return RunRootTasks();
        if (!Fade.InOut(fadeColor, fadeDuration, () => SceneObject.SetActive(false), End)) End();

        void End()
        {
            SceneObject.SetActive(false);
            IsLoading = false;
            GameEventDispatcher.Dispatch(GameEventType.LoadingCompleted);
        }
    }

    IEnumerator RunRootTasks()
    {
        if (_rootTasks.Count == 0) yield break;
        Current.Value.IsRunningTasks = true;
        yield return RunTasks(_rootTasks, TasksBegin, TasksEnd);
        Current.Value.IsRunningTasks = false;
        yield return null;
    }

    IEnumerator RunTasks(List<ILoadingTask> tasks, float from, float to)
    {
        var progress = from;
        var step = (to - from) / tasks.Sum(task => task.Weight);
        var subtasks = new List<ILoadingTask>();
        foreach (var task in tasks)
        {
            if (subtasks.Count > 0) throw new NotSupportedException("Subtasks should be empty!");
            _subtasks = subtasks;
            if (task is CoroutineTask routine)
            {
                yield return Guard(Started(routine));
                yield return RunSubtasks();
                SetProgress(progress += step);
                continue;
            }
            while (TryRun(task))
            {
                if (subtasks.Count == 0) yield return null;
                else yield return RunSubtasks();
                SetProgress(progress += step);
            }
            if (!IsLoading) yield break;
        }
        tasks.Clear();

        IEnumerator RunSubtasks()
        {
            if (subtasks.Count > 0) yield return RunTasks(subtasks, progress, progress + step);
            _subtasks = subtasks;
        }
    }

    // Inside the guard: a task can also fail before it returns its routine.
    static IEnumerator Started(CoroutineTask task)
    {
        yield return task.Start();
    }

    bool TryRun(ILoadingTask task)
    {
        try { return task.Run(); }
        catch (Exception error)
        {
            Fail(error);
            return false;
        }
    }

    /// <summary>
    /// Steps a routine, and those it nests, so that a failure leads to the failure view instead of a standing bar.
    /// </summary>
    IEnumerator Guard(IEnumerator routine)
    {
        while (true)
        {
            try
            {
                if (!routine.MoveNext()) yield break;
            }
            catch (Exception error)
            {
                Fail(error);
                yield break;
            }
            yield return routine.Current is IEnumerator inner ? Guard(inner) : routine.Current;
        }
    }

    void Fail(Exception error)
    {
        // Also the one that calls this: it ends at its next yield.
        StopAllRoutines();
        _rootTasks.Clear();
        _subtasks = [];
        Current.Value.IsRunningTasks = IsLoading = false;
        // No half-built scene object may start.
        FinalUpdate.ClearGameStartOneShots();
        GameEventDispatcher.RemoveAllListeners(GameEventType.GameStart);
        HasFailed = true;
        Log.Exception(error, this);
        var save = PersistenceManager.MarkFailedSave();
        _failureView.OrNull()?.Show(save);
    }
}

namespace WrackleGame;

/// <summary>Loads scenes and runs what their start queues; only then does the game start.</summary>
public static class LoadingScreen
{
    static readonly PerProcess<bool> Loading = new(() => false);
    static readonly PerProcess<Queue<Action>> Tasks = new(() => []);

    /// <summary>Cleared before GameStart is announced.</summary>
    public static bool IsLoading { get => Loading.Value; set => Loading.Value = value; }

    /// <summary>With no load running the task runs at once.</summary>
    public static void AddTask(Action task, string? debugId = null)
    {
        if (IsLoading) Tasks.Value.Enqueue(task);
        else task();
    }

    public static void LoadScene(string sceneName)
    {
        GameEventDispatcher.RemoveAllGameEventListeners();
        Session.Profile?.BeginRun();
        IsLoading = true;
        try
        {
            Scenes.Load(sceneName);
            GameManager.PersistenceManager.OrNull()?.Initialize();
            while (Tasks.Value.TryDequeue(out var task)) task();
        }
        catch (Exception error)
        {
            Tasks.Value.Clear();
            GameEventDispatcher.RemoveAllListeners(GameEventType.GameStart);
            Log.Exception(error);
            return;
        }
        finally { IsLoading = false; }
        GameManager.StartGame();
    }
}

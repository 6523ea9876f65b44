namespace WrackleGame;

/// <summary>One save: captured on the main thread, packed and written on a worker, finished on the main thread.</summary>
public sealed class WrackleSaveTask
{
    sealed class Progress
    {
        public WrackleSaveTask? Running;
        public float FinishedAt = float.NegativeInfinity;
        public bool HasFailed;
    }

    static readonly PerProcess<Progress> Current = new(() => new());

    readonly PlayerProfile _player;
    readonly SaveInfoMetaData _facts;
    readonly Action<WrackleSaveTask> _completed;
    readonly ManualResetEventSlim _written = new();
    WorldPersistentData? _world;
    int _size;

    WrackleSaveTask(PlayerProfile player, SaveInfo save, WorldPersistentData? world, Action<WrackleSaveTask> completed)
    {
        _player = player;
        SaveInfo = save;
        _facts = SaveInfoMetaData.OfRunningGame();
        _world = world;
        _completed = completed;
    }

    public SaveInfo SaveInfo { get; }
    public bool Success { get; private set; }
    public Exception? Exception { get; private set; }
    public SaveFault Fault => Success ? SaveFault.None : SaveTexts.FaultOf(Exception);

    /// <summary>The last one.</summary>
    public static bool HasFailed => Current.Value.HasFailed;

    /// <summary>
    /// Gives why there is no save. Only an autosave is refused while another one is written, or soon after. With
    /// <paramref name="atOnce"/> the save is whole when this returns, or it gives why it failed.
    /// </summary>
    public static SaveFault Queue(PlayerProfile player, SaveInfo save, Action<WrackleSaveTask> completed, bool atOnce = false)
    {
        var canBeRefused = !atOnce && save.Type == SaveType.Autosave;
        if (!canBeRefused) FinishRunning();
        var progress = Current.Value;
        if (progress.Running is not null) return SaveFault.Busy;
        if (canBeRefused && Clock.RealNow - progress.FinishedAt < Session.Platform.MinimumSaveInterval) return SaveFault.TooSoon;
        if (GameManager.PersistenceManager.OrNull() is not { } manager || !manager.ReturnCanSave()) return SaveFault.Loading;

        manager.TryGetWorldPersistentData(out var world);
        var task = progress.Running = new(player, save, world, completed);
        GameEvent.Dispatch(GameEventType.AsyncSaveStarted);
        if (!atOnce)
        {
            Workers.Run(task.Write, _ => task.Finish());
            return SaveFault.None;
        }
        task.Write();
        task.Finish();
        return task.Fault;
    }

    /// <summary>
    /// Waits for the save that is being written: it holds the numbers of all objects, and listeners await its end.
    /// </summary>
    public static void FinishRunning()
    {
        if (Current.Value.Running is not { } task) return;
        task._written.Wait();
        task.Finish();
    }

    void Write()
    {
        try
        {
            var world = _world?.Serialize() ?? throw new PersistenceException("The game could not be captured");
            var isBare = SaveInfo.ObjectType == SaveObjectType.WorldPersistentData;
            var metadata = isBare ? [] : new SaveMetaInfo(SaveInfo, _facts).Serialize();
            var file = SaveFrame.Pack(metadata, world);
            _size = file.Length;
            _player.SaveFile(SaveInfo.Path, file, result => Success = result.Succes);
        }
        catch (Exception error) { Exception = error; }
        finally
        {
            _world = null;
            _written.Set();
        }
    }

    void Finish()
    {
        // Somebody may have waited for it before its turn came.
        if (Current.Value.Running != this) return;
        Current.Value.Running = null;
        (Current.Value.FinishedAt, Current.Value.HasFailed) = (Clock.RealNow, !Success);
        if (Exception is not null) Log.Exception(Exception);
        if (Success) SaveInfo.SetMetaData(_facts with { Size = _size });
        _completed(this);
        new AsyncSaveEvent(this).Dispatch();
    }
}

public sealed class AsyncSaveEvent(WrackleSaveTask saveTask) : GameEvent(GameEventType.AsyncSaveCompleted)
{
    public WrackleSaveTask SaveTask => saveTask;
    public bool Succes => saveTask.Success;
}

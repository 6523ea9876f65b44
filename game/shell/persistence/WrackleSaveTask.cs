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
    readonly FolderClaim _turn;
    readonly ManualResetEventSlim _written = new();
    WorldPersistentData? _world;
    int _size;

    WrackleSaveTask(
        PlayerProfile player, Func<SaveInfo> choose, WorldPersistentData? world, Action<WrackleSaveTask> completed)
    {
        _player = player;
        _turn = SaveFolders.AwaitTurn();
        SaveInfo = choose();
        _facts = SaveInfoMetaData.OfRunningGame();
        _world = world;
        _completed = completed;
    }

    public SaveInfo SaveInfo { get; }

    /// <summary>In which the game was captured.</summary>
    public int Frame { get; } = Keel.Frame.Number;

    public bool Success { get; private set; }
    public Exception? Exception { get; private set; }
    public SaveFault Fault => Success ? SaveFault.None : SaveTexts.FaultOf(Exception, SaveInfo.Path);

    /// <summary>The last one.</summary>
    public static bool HasFailed => Current.Value.HasFailed;

    public static float SecondsSinceLast => Clock.RealNow - Current.Value.FinishedAt;

    /// <summary>
    /// Only an autosave is refused while another save is written, or soon after one. With <paramref name="atOnce"/> the save is
    /// whole when this returns.
    /// </summary>
    /// <param name="choose">Finds the save to write over, or a free name, while no other game can take it.</param>
    public static SaveFault Queue(PlayerProfile player, SaveType type, Func<SaveInfo> choose, Action<WrackleSaveTask> completed,
        bool atOnce = false)
    {
        var canBeRefused = !atOnce && type == SaveType.Autosave;
        if (!canBeRefused) FinishRunning();
        var progress = Current.Value;
        if (progress.Running is not null) return SaveFault.Busy;
        if (canBeRefused && SecondsSinceLast < Session.Platform.MinimumSaveInterval) return SaveFault.TooSoon;
        if (GameManager.PersistenceManager.OrNull() is not { } manager || !manager.ReturnCanSave()) return SaveFault.Loading;

        manager.TryGetWorldPersistentData(out var world);
        var task = progress.Running = new(player, choose, world, completed);
        GameEvent.Dispatch(GameEventType.AsyncSaveStarted);
        if (atOnce)
        {
            task.Write();
            task.Finish();
        }
        else Workers.Run(task.Write, _ => task.Finish());
        return SaveFault.None;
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
            var metadata = isBare ? [] : new SaveMetaInfo(SaveInfo.Name, SaveInfo.Type, _facts).Serialize();
            var file = SaveFrame.Pack(metadata, world);
            _size = file.Length;
            _player.SaveFile(SaveInfo.Path, file, result => Success = result.Succes);
            SaveOrders.Add(SaveInfo.Path, _facts);
        }
        catch (Exception error) { Exception = error; }
        finally
        {
            _world = null;
            _turn.Dispose();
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

using System.Collections;

namespace WrackleGame;

/// <summary>
/// The one screen that outlives scene loads. It loads a scene, runs the tree of tasks that the scene's start queued while a bar
/// fills, and only then lets the game start. Work that a task queues runs right after it, inside its share of the bar.
/// </summary>
public partial class LoadingScreen : Component
{
    const string TemplateId = "LoadingScreen";

    sealed class State
    {
        public LoadingScreen? Instance;
        public bool IsLoading;
        public bool IsRunningTasks;
        /// <summary>Start-up work of a game scene that was entered without this screen.</summary>
        public readonly List<Routine> Unattended = [];
    }

    static readonly PerProcess<State> Current = new(() => new());

    [Authored] LoadingFailureView? _failureView;
    [Authored] Image? _bar;
    /// <summary>Says why the first start of all takes so long.</summary>
    [Authored] SceneObject? _firstStartNote;
    [Authored(Default = "sea")] Ink _ground = null!;

    readonly List<ILoadingTask> _rootTasks = [];
    // The list of whichever task runs: what is queued meanwhile lands in it.
    List<ILoadingTask> _subtasks = [];
    // The share of the bar that was filled before the load itself began.
    float _filledBefore;

    /// <summary>Cleared before GameStart is announced.</summary>
    public static bool IsLoading { get => Current.Value.IsLoading; internal set => Current.Value.IsLoading = value; }

    /// <summary>Also true in the failure view, when nothing loads any more.</summary>
    public static bool IsShown => IsLoading || Current.Value.Instance is { IsAlive: true, HasFailed: true };

    public bool HasFailed { get; private set; }

    /// <summary>Of the load, 0 to 1.</summary>
    public float Progress { get; private set; }

    public static LoadingScreen ReturnInstance()
    {
        if (Current.Value.Instance is { IsAlive: true } instance) return instance;
        if (Assets.TryGet<Template>(TemplateId, out var template)) template.Root.Instantiate();
        return Current.Value.Instance.OrNull() ?? throw new NotSupportedException("_instance should no longer be null");
    }

    public static void LoadScene(string sceneName) => ReturnInstance().Load(sceneName);

    /// <summary>Ends the run, if there is one. A second click while the menu loads does nothing.</summary>
    public static void LoadMainMenu()
    {
        if (!IsLoading && Session.Profile?.EndRun() != true) LoadScene("_01_MainMenu");
    }

    /// <summary>Runs a task behind a fade, inside the running scene.</summary>
    public static void LoadTask(Action callback, Color fadeColor, float fadeDuration, string? debugId = null) =>
        ReturnInstance().Load(callback, fadeColor, fadeDuration, debugId);

    /// <summary>With no load running the task runs at once, or as soon as the player's settings are read.</summary>
    public static void AddTask(Action callback, string? debugId = null)
    {
        if (Queue is { } queue) queue.Add(new LoadingTask(callback, debugId));
        else Settings.InvokeOnInitialized(callback);
    }

    public static void AddCoroutineTask(Func<IEnumerator> work, string? debugId = null)
    {
        if (Queue is { } queue) queue.Add(new CoroutineTask(work, debugId));
        // On the shared runner: the loading screen is hidden and would not step it.
        else Settings.InvokeOnInitialized(() => Current.Value.Unattended.Add(Routines.Start(work())));
    }

    /// <summary>Calls back with 0 up to the count, one a frame.</summary>
    public static void AddEnumeratorTask(Action<int> callback, int count)
    {
        if (count < 1) return;
        if (Queue is { } queue) queue.Add(new LoadingTaskEnumerator(callback, count));
        else
            for (var i = 0; i < count; i++) callback(i);
    }

    /// <summary>Only while tasks run.</summary>
    public static void AddSubTask(ILoadingTask task)
    {
        if (Current.Value is { IsRunningTasks: true, Instance: { } instance }) instance._subtasks.Add(task);
    }

    public static void UpdateLabel(string label)
    {
        if (Current.Value.Instance is not { IsAlive: true } instance) return;
        (Current.Value.IsRunningTasks ? instance._subtasks : instance._rootTasks).Add(new LoadingTaskUpdateLabel(label));
    }

    /// <summary>
    /// For a game scene that was entered without this screen: the game starts at the end of the frame that finishes the start-up.
    /// </summary>
    public static void FallbackGameStart()
    {
        if (!IsLoading) Routines.Start(StartGameWhenReady());
    }

    static IEnumerator StartGameWhenReady()
    {
        foreach (var routine in Current.Value.Unattended.ToArray()) yield return routine;
        Current.Value.Unattended.Clear();
        yield return Wait.EndOfFrame;
        GameManager.StartGame();
    }

    static List<ILoadingTask>? Queue
    {
        get
        {
            if (Current.Value is not { IsLoading: true, Instance: { IsAlive: true } instance }) return null;
            return Current.Value.IsRunningTasks ? instance._subtasks : instance._rootTasks;
        }
    }

    protected override void OnCreated()
    {
        if (Current.Value.Instance.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value.Instance = this;
        SceneObject.KeepAcrossScenes();
        HideFailure();
        SetProgress(0);
    }

    protected override void OnEnabled() => Screen.IsCovered = true;

    protected override void OnDisabled() => Screen.IsCovered = false;

    public void Load(string sceneName)
    {
        if (IsLoading)
        {
            Log.Error($"Unable to load scene '{sceneName}'. The Loading screen is already loading something else!", this);
            return;
        }
        Begin();
        SceneObject.SetActive(true);
        StartRoutine(LoadSceneRoutine(sceneName));
    }

    public void Load(Action callback, Color fadeColor, float fadeDuration, string? debugId)
    {
        if (IsLoading) throw new NotSupportedException("The loading screen is already loading something else!");
        Begin();
        _rootTasks.Add(new LoadingTask(callback, debugId));
        if (SceneObject.ActiveSelf) StartRoutine(FadeTaskRoutine(fadeColor, fadeDuration));
        else if (!Fade.InOut(fadeColor, fadeDuration, () => SceneObject.SetActive(true), Run)) Run();

        void Run()
        {
            // Another fade may have been running: without this the load would never end.
            SceneObject.SetActive(true);
            StartRoutine(FadeTaskRoutine(fadeColor, fadeDuration));
        }
    }

    void Begin()
    {
        IsLoading = true;
        _filledBefore = 0;
        HideFailure();
        SetProgress(0);
    }

    public void SetProgress(float progress)
    {
        Progress = progress;
        if (_bar.Exists()) _bar.FillAmount = Numbers.Lerp(_filledBefore, 1, progress);
    }

    void HideFailure()
    {
        HasFailed = false;
        _failureView.OrNull()?.SceneObject.SetActive(false);
    }
}

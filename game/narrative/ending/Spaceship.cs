using System.Collections;

namespace WrackleGame;

/// <summary>The rocket on its gantry. It flies once: smoke, a powered climb, a coast out of sight.</summary>
public sealed class Spaceship : SceneBehaviour, IUIFlagsProvider
{
    /// <summary>Once this is completed, the rocket is gone for good.</summary>
    [Authored] QuestProperties _questProperties = null!;
    [Authored] Vector3 _acceleration;
    /// <summary>Of the powered climb.</summary>
    [Authored] float _distance = 50;
    /// <summary>Seconds of coasting.</summary>
    [Authored] float _disableDelay = 15;
    /// <summary>At which the player sees the empty gantry afterwards.</summary>
    [Authored] float _zoomLevel = 0.4f;
    [Authored] SceneObject _film = null!;
    [Authored] Particles _engineParticles = null!, _smokeParticles = null!;
    [Authored] PanelContainerFlags _uiFlags = PanelContainerFlags.BlockDPadInput;
    [Authored] SoundEvent? _stringerEventReference, _rocketEventReference;
    [Authored] TonalEventEmitter? _rocketEventEmitter;

    public PanelContainerFlags Flags => _uiFlags;
    public bool BlockCancel => false;
    public bool BlockArchitectMode => true;

    /// <summary>From the ignition on.</summary>
    public bool IsLaunched { get; private set; }

    protected override void OnEnabled()
    {
        if (StoryManager.IsQuestCompleted(_questProperties)) SceneObject.SetActive(false);
        else GameEventDispatcher.AddListener(GameEventType.LaunchSpaceship, OnLaunchSpaceship);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.LaunchSpaceship, OnLaunchSpaceship);

    // The routine's listener ends with its owner, and the flags would stay.
    protected override void OnDestroyed() => UIManager.RemoveFlagsProvider(this);

    void OnLaunchSpaceship(GameEvent? gameEvent)
    {
        GameEventDispatcher.RemoveListener(GameEventType.LaunchSpaceship, OnLaunchSpaceship);
        IsLaunched = true;
        UIManager.AddFlagsProvider(this);
        CameraController.Instance?.CenterOnTransform(Transform, _zoomLevel);
        _film.SetActive(true);
        MBCoroutine.Start(LaunchRoutine(), this).Completed.Add(OnLaunchRoutineCompleted);
    }

    // The flight takes real time, so that it looks the same at every game speed.
    IEnumerator LaunchRoutine()
    {
        _smokeParticles.Play();
        _engineParticles.Play();
        if (_rocketEventEmitter.Exists()) _rocketEventEmitter.Emit(_rocketEventReference);
        else AudioManager.PlayOneShot(_rocketEventReference);
        yield return Wait.Seconds(_smokeParticles.Look.Duration);

        var (start, position, velocity) = (Transform.Position, Transform.Position, Vector3.Zero);
        AudioManager.PlayOneShot(_stringerEventReference);
        while (Vector3.Distance(start, position) < _distance)
        {
            velocity += _acceleration * GameSpeedManager.UnscaledDeltaTime;
            Transform.Position = position += velocity * GameSpeedManager.UnscaledDeltaTime;
            yield return null;
        }

        GameEvent.Dispatch(GameEventType.LaunchedSpaceship);
        for (var coasted = 0f; coasted < _disableDelay; coasted += GameSpeedManager.UnscaledDeltaTime)
        {
            Transform.Position = position += velocity * GameSpeedManager.UnscaledDeltaTime;
            yield return null;
        }
    }

    void OnLaunchRoutineCompleted(MBCoroutine routine, bool stopped)
    {
        UIManager.RemoveFlagsProvider(this);
        SceneObject.SetActive(false);
        Transform.Reset();
        if (!stopped) GetInParents<ModuleManager>().OrNull()?.LoseStages();
    }
}

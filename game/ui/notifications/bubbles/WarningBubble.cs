using System.Collections;

namespace WrackleGame;

/// <summary>
/// A sign that stays up while a problem lasts, with the number of those it affects. Each click shows the next of them.
/// </summary>
public abstract class WarningBubble : SceneBehaviour
{
    const float BounceScale = 1.5f, BounceDuration = 0.5f;
    const float PulseScale = 1.3f, PulseDuration = 0.25f, PulsePause = 1;

    [Authored] Transform _background = null!;
    [Authored] Transform _counter = null!;
    [Authored] Label _countText = null!;
    [Authored] Button _button = null!;

    readonly ObjectOfInterestContainer _objectOfInterestContainer = new();
    readonly HashSet<Transform> _lockedTransforms = [];
    Routine? _pulseRoutine;

    public virtual int Count => _objectOfInterestContainer.ObjectsOfInterest.Count;

    public bool IsPulsing => _pulseRoutine is not null;

    /// <summary>After any of these, <see cref="Check"/> is called.</summary>
    protected abstract GameEventType[] Events { get; }

    protected virtual bool IsUrgent => false;

    protected override void OnEnabled() => UpdatePulse();

    protected override void OnStarted()
    {
        _button.Clicked.Add(() => WorldMapManager.ShowInTown(SelectObjectOfInterest));
        foreach (var type in Events) GameEventDispatcher.AddListener(type, OnEvent);
        OnEvent(null);
    }

    // Hiding ends the routines wherever they are.
    protected override void OnDisabled()
    {
        StopAllRoutines();
        _pulseRoutine = null;
        _lockedTransforms.Clear();
        _background.LocalScale = _counter.LocalScale = Vector3.One;
    }

    public virtual void SelectObjectOfInterest() => _objectOfInterestContainer.SelectObjectOfInterest();

    /// <summary>Lists and unlists what the event is about; without an event, everything.</summary>
    protected abstract void Check(GameEvent? gameEvent);

    protected void SetListed(SceneObject subject, ObjectType type, bool isAffected)
    {
        if (isAffected) AddObjectOfInterest(new DefaultObjectOfInterest(subject, type));
        else _objectOfInterestContainer.RemoveObjectOfInterest(subject);
    }

    protected bool AddObjectOfInterest(INotificationObjectOfInterest objectOfInterest)
    {
        if (!_objectOfInterestContainer.AddObjectOfInterest(objectOfInterest)) return false;
        UpdateWarning();
        if (SceneObject.ActiveInHierarchy) StartRoutine(BounceOutTweenCoroutine(Count == 1 ? _background : _counter));
        return true;
    }

    protected bool RemoveObjectOfInterest(INotificationObjectOfInterest objectOfInterest) =>
        _objectOfInterestContainer.RemoveObjectOfInterest(objectOfInterest);

    void OnEvent(GameEvent? gameEvent)
    {
        Check(gameEvent);
        UpdateWarning();
        UpdatePulse();
    }

    void UpdateWarning()
    {
        SceneObject.SetActive(Count > 0);
        _counter.SceneObject.SetActive(Count > 1);
        _countText.Text = $"{Count}";
    }

    void UpdatePulse()
    {
        var pulses = SceneObject.ActiveInHierarchy && Count > 0 && IsUrgent;
        if (pulses == IsPulsing) return;
        _pulseRoutine?.Stop();
        _pulseRoutine = pulses ? StartRoutine(PulseTweenCoroutine()) : null;
        if (!pulses) _background.LocalScale = Vector3.One;
    }

    IEnumerator BounceOutTweenCoroutine(Transform bouncing)
    {
        if (!_lockedTransforms.Add(bouncing)) yield break;
        bouncing.LocalScale = new(BounceScale);
        yield return Tweener.TweenRoutine(BounceDuration, Easing.BounceOut, true, new TransformScaleTweener(bouncing, 1));
        _lockedTransforms.Remove(bouncing);
    }

    IEnumerator PulseTweenCoroutine()
    {
        while (true)
        {
            yield return Wait.RealSeconds(PulsePause);
            yield return ScaleTo(PulseScale);
            yield return ScaleTo(1);
        }

        IEnumerator ScaleTo(float scale) =>
            Tweener.TweenRoutine(PulseDuration, Easing.SineInOut, true,
                new TransformScaleTweener(_background, scale, is2D: true));
    }
}

namespace WrackleGame;

/// <summary>What a gull does in each frame, and how it decides what comes next.</summary>
public sealed partial class Bird
{
    // One for each kind of call and all gulls together, so that a flock doesn't shout at once.
    static readonly PerScene<Dictionary<SoundEvent, Timer>> CallTimers = new(() => []);

    [Authored] Animator _animator = null!;
    [Authored] TonalEventEmitter _tonalEventEmitter = null!;
    [Authored] Transform _carriedItemParent = null!;

    readonly Timer _eatingOffsetTimer = new(0, 1), _circlingTownTimer = new(10, 35), _perchingTimer = new(200, 900);
    Activity _activity = Activity.None;
    StorageVisual? _carriedVisual;

    /// <summary>Seconds of the present meal.</summary>
    public float EatTimer { get; private set; }

    /// <summary>The floating item that it flies to.</summary>
    public Item? ReservedItem { get; private set; }

    protected override void OnFrame()
    {
        if (LoadingScreen.IsLoading) return;
        // One that is out for an item brings it home first, unless the architect has taken the house away.
        var isOnErrand = State is BirdState.GettingItem or BirdState.ReturningItem && BirdHouse!.IsActiveAndEnabled;
        if (BirdHouse.Exists() && !BirdHouse.Active && !isOnErrand) LeaveBirdHouse();
        if (!BirdHouse.Exists() && IsInPlayerCommunity()) TryJoinBirdhouse();
        switch (State)
        {
            case BirdState.Idle: WaitForRescue(); break;
            case BirdState.PerchingAround: PerchAround(); break;
            case BirdState.CirclingTown: CircleTown(); break;
            case BirdState.LeavingWorld: FlyAway(); break;
            case BirdState.GoingToBirdhouse: FlyHome(); break;
            case BirdState.PerchedOnBirdhouse: UpdateState(); break;
            case BirdState.Sleeping: Sleep(); break;
            case BirdState.WaitingForFood: WaitForFood(); break;
            case BirdState.Eating: Eat(); break;
            case BirdState.GettingItem: GetItem(); break;
            case BirdState.ReturningItem: ReturnItem(); break;
        }
    }

    void ChangeState(BirdState state)
    {
        if (state == State) return;
        if (State == BirdState.Sleeping) _tonalEventEmitter.Stop();
        State = state;
        switch (state)
        {
            case BirdState.PerchedOnBirdhouse or BirdState.Eating:
                TryToPerchOnBirdhouse();
                break;
            case BirdState.WaitingForFood:
                TryToPerchOnBirdhouse();
                _eatingOffsetTimer.Reset();
                break;
            case BirdState.Sleeping:
                TryToPerchOnBirdhouse();
                _tonalEventEmitter.Play(Properties.SleepingAudio);
                break;
            case BirdState.CirclingTown:
                Unperch();
                _birdMovement.BegingCirclePoint();
                _circlingTownTimer.Reset();
                break;
            default:
                Unperch();
                break;
        }
    }

    /// <summary>The decision of a gull that is at its house.</summary>
    void UpdateState()
    {
        ChangeAnimation(Activity.Sitting);
        if (BirdHouse!.IsSleeping) ChangeState(BirdState.Sleeping);
        else if (!IsFed) ChangeState(BirdState.WaitingForFood);
        else if (BirdHouse.SalvageableItemAvailable(out var item))
        {
            ReservedItem = item;
            ChangeState(BirdState.GettingItem);
        }
    }

    void WaitForRescue()
    {
        ChangeAnimation(_canBeRescued ? Activity.Stuck : Activity.Sitting);
        if (_canBeRescued) Call(Properties.StuckAudio, Properties.StuckAudioCountdown);
    }

    void FlyAway()
    {
        if (FlyTo(OutsideWorldTarget)) SceneObject.Destroy();
    }

    void FlyHome()
    {
        if (FlyTo(BirdHouse!.BirdTarget)) ChangeState(BirdState.PerchedOnBirdhouse);
    }

    void Sleep()
    {
        ChangeAnimation(Activity.Sleeping);
        if (!BirdHouse!.IsSleeping) ChangeState(BirdState.WaitingForFood);
    }

    void WaitForFood()
    {
        ChangeAnimation(Activity.Sitting);
        if (BirdHouse!.IsSleeping) ChangeState(BirdState.Sleeping);
        else if (BirdHouse.FoodStore < 1) Call(Properties.HungryAudio, Properties.HungryAudioCountdown);
        else if (_eatingOffsetTimer.CountDown())
        {
            BirdHouse.ConsumeFood();
            IsFed = true;
            SetHappiness(HappinessMaxValue);
            ChangeState(BirdState.Eating);
        }
    }

    void Eat()
    {
        ChangeAnimation(Activity.Eating);
        if ((EatTimer += Clock.Delta) < Properties.EatingDuration) return;
        EatTimer = 0;
        ChangeState(BirdState.PerchedOnBirdhouse);
    }

    void GetItem()
    {
        // Debris sinks, and drifts out of the scene.
        if (ReservedItem is not { } item || !item.Inventory.Exists())
        {
            ReleaseItem();
            ChangeState(BirdState.GoingToBirdhouse);
            return;
        }
        if (!FlyTo(item.Inventory.Transform.Position)) return;
        ReleaseItem();
        var isCaught = item.TryTakeFromInventory(out var caught) && _inventory.AddItem(caught);
        ShowCarriedItem();
        ChangeState(isCaught ? BirdState.ReturningItem : BirdState.GoingToBirdhouse);
    }

    void ReturnItem()
    {
        if (!FlyTo(BirdHouse!.BirdTarget, Activity.MovingWithItem)) return;
        TransferItemToBirdhouse();
        ChangeState(BirdState.PerchedOnBirdhouse);
    }

    void ReleaseItem()
    {
        if (ReservedItem is { IsReserved: true }) ReservedItem.CancelReservation();
        ReservedItem = null;
    }

    void TransferItemToBirdhouse()
    {
        if (_inventory.PeekAtFirstItem() is not { } item || !item.TakeFromInventory()) return;
        AudioManager.Play(Properties.ItemDropAudio, Transform);
        if (!BirdHouse!.Buildable.Inventory.AddItem(item)) Log.Warning("Unable to add item to target inventory", this);
        ShowCarriedItem();
    }

    void ShowCarriedItem()
    {
        _carriedVisual.OrNull()?.SceneObject.Destroy();
        _carriedVisual = _inventory.PeekAtFirstItem()?.Properties.StorageVisualPrefab.OrNull()?.Instantiate(_carriedItemParent);
    }

    /// <summary>True once it is there.</summary>
    bool FlyTo(Vector3 target, Activity activity = Activity.Moving)
    {
        ChangeAnimation(activity);
        return _birdMovement.MoveTo(target);
    }

    void ChangeAnimation(Activity activity)
    {
        if (activity == _activity) return;
        _activity = activity;
        _animator.SetInt(AnimatorHelper.AGENT_PARAMETER_Activity, (int)activity);
        // A little off, so that gulls side by side fall out of step.
        _animator.Speed = Dice.Shared.Range(0.85f, 1.15f);
    }

    void Call(SoundEvent call, RangedFloat interval)
    {
        if (!CallTimers.Value.TryGetValue(call, out var timer))
            CallTimers.Value[call] = timer = new(interval.Minimum, interval.Maximum);
        if (!timer.CountDown()) return;
        AudioManager.Play(call, Transform);
        timer.Reset();
    }
}

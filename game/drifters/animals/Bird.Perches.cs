/*
 * Moves a gull between the air, the roofs and a bird house, and puts it back where a save left it.
 * For a roof, FindAvailablePerchable reserves a place and Claim remembers the roof; PerchAround
 * then flies there, and Perch sets _perchSpot once the gull has landed. TargetPerchable may thus
 * be set while _perchSpot is still null, whereas sitting down in a bird house sets only
 * _perchSpot. Unperch gives up both the seat and the reservation.
 */
namespace WrackleGame;

/// <summary>Where a gull lives and sits.</summary>
public sealed partial class Bird
{
    /// <summary>Metres from the middle of the town.</summary>
    const float CirclingRange = 30;

    /// <summary>
    /// Set only while the gull sits, on a roof or in its house.
    /// </summary>
    AttachableSlots? _perchSpot;
    Vector3 _targetPerchablePosition;

    public BirdHouse? BirdHouse { get; private set; }

    /// <summary>The roof on which it has a place, whether it sits there yet or not.</summary>
    public Perchable? TargetPerchable { get; private set; }

    /// <summary>Its place on its house or roof; -1 in the air.</summary>
    public int PerchIndex => _perchSpot?.IndexOf(Transform) ?? -1;

    public bool IsPerched => _perchSpot is not null;

    /// <summary>It hands over what it carries, and looks for a roof.</summary>
    public void LeaveBirdHouse()
    {
        if (BirdHouse is not { } house) return;
        ReleaseItem();
        // Comes before SetBirdHouse(null), after which there is no house to hand anything to.
        TransferItemToBirdhouse();
        house.RemoveBird(this);
        SetBirdHouse(null);
        EatTimer = 0;
        ChangeState(BirdState.PerchingAround);
    }

    public void RestoreReferences(BirdPersistentData data)
    {
        (IsFed, EatTimer) = (data.Fed, data.EatTimer);
        if (data.Birdhouse.TryReturn(out var house) && house.AddBird(this)) SetBirdHouse(house);
        // After SetBirdHouse, which would overwrite the saved happiness with the maximum.
        SetHappiness(Math.Clamp(data.Happiness, 0, HappinessMaxValue));
        UpdateHomelessIcon();
        ShowCarriedItem();
        Transform.Rotation = Angles.FromEuler(0, data.Heading, 0);

        if (!BirdHouse.Exists())
        {
            // Without a house only circling is kept; any other saved state depends on one or is
            // perching already.
            ChangeState(data.State == BirdState.CirclingTown ? data.State : BirdState.PerchingAround);
            if (data.PerchIndex >= 0 && Perchable.ReturnPerchableAt(Transform.Position, data.PerchIndex) is { } roof)
                RestorePerch(roof, data.PerchIndex);
            return;
        }
        if (data.PerchIndex >= 0 && BirdHouse.PerchSpots.Attach(Transform, data.PerchIndex)) _perchSpot = BirdHouse.PerchSpots;
        ReservedItem = data.ReservedItem;
        // The item may have been reserved already, and isn't reserved a second time.
        if (ReservedItem is { IsReserved: false }) ReservedItem.Reserve();
        ChangeState(data.State);
    }

    void TryJoinBirdhouse()
    {
        BirdHouse? nearest = null;
        // Of two houses equally near, the earlier in the list wins.
        foreach (var house in Community!.BirdHouses)
            if (house.HasVacancies() && (!nearest.Exists() || DistanceTo(house) < DistanceTo(nearest))) nearest = house;
        if (!nearest.Exists() || !nearest.AddBird(this)) return;
        SetBirdHouse(nearest);
        ChangeState(BirdState.GoingToBirdhouse);
    }

    void SetBirdHouse(BirdHouse? house)
    {
        BirdHouse = house;
        UpdateHomelessIcon();
        // Any change of house fills the happiness up, the loss of one included.
        SetHappiness(HappinessMaxValue);
        BirdEvent.Dispatch(GameEventType.BirdHouseUpdated, this);
    }

    void TryToPerchOnBirdhouse()
    {
        if (!IsPerched) Perch(BirdHouse!.PerchSpots);
    }

    void PerchAround()
    {
        if (IsPerched)
        {
            var isDay = TimeManager.ReturnIsDayTime();
            ChangeAnimation(isDay ? Activity.Sitting : Activity.Sleeping);
            // The timer runs only by day, so a sleeping gull stays until morning.
            if (isDay && _perchingTimer.CountDown()) LeavePerchingSpot();
        }
        else if (TargetPerchable.Exists() || FindAvailablePerchable())
        {
            if (FlyTo(_targetPerchablePosition)) Perch(TargetPerchable!.PerchSpots);
        }
        // With every roof taken it circles over the town, not over the rock that it came from.
        else if (Transform.Position.Leveled().Length() > CirclingRange) FlyTo(Construction.TownheartPosition);
        else ChangeState(BirdState.CirclingTown);
    }

    void CircleTown()
    {
        ChangeAnimation(Activity.Moving);
        _birdMovement.CirclePoint();
        // The timer stands first so that it also counts down at night.
        var wantsRest = _circlingTownTimer.CountDown() || !TimeManager.ReturnIsDayTime();
        // While no roof is to be had it goes on circling, since PerchAround could only send it
        // back.
        if (wantsRest && Perchable.TryReturnClosestPerchable(Transform.Position, out _)) ChangeState(BirdState.PerchingAround);
    }

    bool FindAvailablePerchable()
    {
        if (!Perchable.TryReturnClosestPerchable(Transform.Position, out var roof)) return false;
        // Also fills in the position that PerchAround flies to. On failure nothing is claimed, and
        // the search is repeated on a later call.
        if (!roof.PerchSpots.Reserve(Transform, out _targetPerchablePosition)) return false;
        Claim(roof);
        return true;
    }

    void RestorePerch(Perchable roof, int index)
    {
        if (!roof.PerchSpots.Attach(Transform, index)) return;
        Claim(roof);
        _perchSpot = roof.PerchSpots;
        _perchingTimer.Reset();
    }

    void Claim(Perchable roof)
    {
        TargetPerchable = roof;
        // If the roof is taken down, the gull takes to the air. Unperch removes this listener
        // again.
        roof.Deconstructed.Add(LeavePerchingSpot);
    }

    void Perch(AttachableSlots spots)
    {
        // Until the landing succeeds the gull counts as flying, and the callers try again.
        if (!_birdMovement.Land(spots)) return;
        _perchSpot = spots;
        _perchingTimer.Reset();
    }

    void Unperch()
    {
        // Kept across the change of parent, so that the gull doesn't turn as it leaves.
        var heading = Transform.Rotation;
        _perchSpot?.Detach(Transform, GameManager.AgentManager!.AgentParent);
        Transform.Rotation = heading;
        _perchSpot = null;
        // A gull that was still on its way has no seat to leave, but its reservation is released
        // here.
        if (TargetPerchable is not { } roof) return;
        roof.PerchSpots.Unreserve(Transform, out _);
        roof.Deconstructed.Remove(LeavePerchingSpot);
        TargetPerchable = null;
    }

    void LeavePerchingSpot() => ChangeState(BirdState.CirclingTown);

    void OnBuildablePlaced(GameEvent? gameEvent)
    {
        if (State != BirdState.PerchingAround || !IsPerched || (gameEvent as BuildableEvent)?.Buildable is not { } placed) return;
        // With a scared distance of 10, a building placed at exactly 10 leaves it sitting, and one
        // at 9 drives it off.
        if (DistanceTo(placed) >= Properties.ScaredDistance) return;
        AudioManager.Play(Properties.HungryAudio, Transform);
        LeavePerchingSpot();
    }

    /// <summary>The town has sailed: one that is in the air has kept up with it, and gives up what it was after.</summary>
    void WorldStoppedMoving(GameEvent? gameEvent)
    {
        if (IsPerched || !BirdHouse.Exists()) return;
        if (State == BirdState.GettingItem)
        {
            ReleaseItem();
            ChangeState(BirdState.GoingToBirdhouse);
        }
        var reach = GameplaySettings.ReturnSwimmingRadius();
        // Pulled straight in towards the origin: with a reach of 50, a gull 80 away ends up 50
        // away in the same direction.
        if (Transform.Position.Length() > reach) Transform.Position = Transform.Position.Direction() * reach;
    }

    float DistanceTo(Component other) => Vector3.Distance(other.Transform.Position, Transform.Position);
}

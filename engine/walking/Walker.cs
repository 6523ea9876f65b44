using System.Numerics;

namespace Keel;

/// <summary>Carries its object over a landmark's ground, which may drift and turn meanwhile.</summary>
public sealed class Walker : Component
{
    [Authored] float _speed = 1.5f;
    [Authored] float _stoppingDistance = 0.1f;
    [Authored] float _turnSpeed = 360;

    // In the mesh's own space, so that the way stays right while the landmark moves.
    Vector3[] _corners = [];
    Vector3 _place;
    int _next;

    public float Speed { get => _speed; set => _speed = value; }

    public float StoppingDistance { get => _stoppingDistance; set => _stoppingDistance = value; }

    public bool IsStopped { get; set; }

    /// <summary>The ground it stands on; none while it is elsewhere.</summary>
    public WalkableMesh? Mesh { get; private set; }

    public bool IsOnMesh => Mesh.Exists();

    public WalkStatus Status { get; private set; } = WalkStatus.Invalid;

    public bool HasPath => _next < _corners.Length;

    public Vector3 Velocity { get; private set; }

    public float RemainingDistance
    {
        get
        {
            var at = _place;
            var length = 0f;
            for (var i = _next; i < _corners.Length; i++)
            {
                length += Vector3.Distance(at, _corners[i]);
                at = _corners[i];
            }
            return length;
        }
    }

    /// <summary>Appends the turns that are still ahead and the end, in the world as it is now.</summary>
    public void PopulateCorners(List<Vector3> corners)
    {
        if (!IsOnMesh) return;
        for (var i = _next; i < _corners.Length; i++) corners.Add(Mesh!.Transform.ToWorld(_corners[i]));
    }

    /// <summary>Puts it on the nearest ground within three units; false when there is none.</summary>
    public bool Warp(Vector3 position)
    {
        ResetPath();
        if (!WalkableMesh.TryFindGround(position, 3, out var ground, out var mesh)) return false;
        Mesh = mesh;
        _place = mesh!.Transform.ToLocal(ground);
        Transform.Position = ground;
        return true;
    }

    /// <summary>False when there is no way at all; a partial one leads as near as one can get.</summary>
    public bool SetDestination(Vector3 target)
    {
        if (!IsOnMesh && !Warp(Transform.Position)) return false;
        var path = Mesh!.FindPath(Mesh.Transform.ToWorld(_place), target);
        Status = path.Status;
        _corners = [.. path.Corners.Select(Mesh.Transform.ToLocal)];
        _next = 1;
        return path.Status != WalkStatus.Invalid;
    }

    public void ResetPath()
    {
        _corners = [];
        _next = 0;
        Velocity = Vector3.Zero;
    }

    /// <summary>Goes where its ground has been carried, without waiting for the next frame.</summary>
    public void FollowMesh()
    {
        if (IsOnMesh) Transform.Position = Mesh!.Transform.ToWorld(_place);
    }

    /// <summary>It left the ground by other means, such as a boat.</summary>
    public void LeaveMesh()
    {
        ResetPath();
        Mesh = null;
    }

    protected internal override void OnFrame()
    {
        if (!IsOnMesh) return;
        var before = _place;
        if (!IsStopped && HasPath) Walk(_speed * Clock.Delta);
        var ground = Mesh!.Transform;
        FollowMesh();
        Velocity = Clock.Delta > 0 ? (Transform.Position - ground.ToWorld(before)) / Clock.Delta : Vector3.Zero;
        var heading = Velocity with { Y = 0 };
        if (heading.LengthSquared() > 1e-4f)
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, Angles.LookRotation(heading), _turnSpeed * Clock.Delta);
    }

    void Walk(float way)
    {
        if (RemainingDistance <= _stoppingDistance)
        {
            ResetPath();
            return;
        }
        while (way > 0 && HasPath)
        {
            var left = Vector3.Distance(_place, _corners[_next]);
            _place = Numbers.MoveTowards(_place, _corners[_next], way);
            way -= left;
            if (way >= 0) _next++;
        }
    }
}

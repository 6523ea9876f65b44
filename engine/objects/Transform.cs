using System.Numerics;

namespace Keel;

/// <summary>Place in the world and in the tree. +x right, +y up, +z forward.</summary>
public class Transform : IAlive
{
    static readonly PerProcess<int> MoveCount = new(() => 0);

    Transform[] _children = [];
    int _childCount;
    [Authored("position")] Vector3 _localPosition;
    [Authored("rotation")] Quaternion _localRotation = Quaternion.Identity;
    [Authored("scale")] Vector3 _localScale = Vector3.One;
    Matrix4x4 _toWorld;
    Quaternion _rotation;
    bool _isCurrent;

    public SceneObject SceneObject { get; internal set; } = null!;

    public bool IsAlive => !SceneObject.Destroyed;

    public Transform? Parent { get; private set; }

    public ReadOnlySpan<Transform> Children => _children.AsSpan(0, _childCount);

    public int ChildCount => _childCount;

    public Transform Root => Parent is null ? this : Parent.Root;

    /// <summary>Grows whenever the pose in the world may have changed: lets others keep what they computed from it.</summary>
    public int Version { get; private set; }

    /// <summary>Grows whenever anything moves anywhere.</summary>
    internal static int Moves => MoveCount.Value;

    /// <summary>Grows with every change of the list of children.</summary>
    internal int ChildrenVersion { get; private set; }

    public Vector3 LocalPosition { get => _localPosition; set { _localPosition = value; Moved(); OnPoseSet(); } }

    public Quaternion LocalRotation { get => _localRotation; set { _localRotation = value; Moved(); OnPoseSet(); } }

    public Vector3 LocalScale { get => _localScale; set { _localScale = value; Moved(); OnPoseSet(); } }

    public Matrix4x4 ToWorldMatrix { get { Refresh(); return _toWorld; } }

    public Vector3 Position
    {
        // Most who ask want nothing else, and one point costs far less than the whole matrix.
        get => _isCurrent ? _toWorld.Translation : Parent?.ToWorld(_localPosition) ?? _localPosition;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return _rotation; }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    /// <summary>Size in the world; exact only without turned, unevenly scaled parents.</summary>
    public Vector3 Scale => Parent is null ? _localScale : Parent.Scale * _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public void SetLocalPose(Vector3 position, Quaternion rotation)
    {
        _localPosition = position;
        _localRotation = rotation;
        Moved();
        OnPoseSet();
    }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, ToWorldMatrix);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(ToWorldMatrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    public Transform GetChild(int index) => Children[index];

    [OnlyAlive]
    public Transform? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in Children)
            if (child.IsAlive && name.SequenceEqual(child.SceneObject.Name)) return child;
        return null;
    }

    public bool IsChildOf(Transform other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, other)) return true;
        return false;
    }

    public int SiblingIndex
    {
        get => Parent is null ? 0 : Array.IndexOf(Parent._children, this, 0, Parent._childCount);
        set => Parent?.MoveChild(this, value);
    }

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsChildOf(this))
            throw new InvalidOperationException(
                $"'{SceneObject.Name}' can't become a child of its own descendant '{parent.SceneObject.Name}'");
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, Scale) : default;
        Parent?.RemoveChild(this);
        Parent = parent;
        parent?.AddChild(this);
        if (keepWorld)
        {
            var parentScale = parent?.Scale ?? Vector3.One;
            _localScale = new(Ratio(scale.X, parentScale.X), Ratio(scale.Y, parentScale.Y), Ratio(scale.Z, parentScale.Z));
            Rotation = rotation;
            Position = position;
        }
        else Moved();
        OnParentChanged();
        Lifecycle.ParentChanged(SceneObject);
    }

    static float Ratio(float size, float parent) => parent == 0 ? size : size / parent;

    /// <summary>A fresh transform of the same kind with the same authored values, for copies of templates.</summary>
    protected internal virtual Transform CopyValues()
    {
        var copy = new Transform();
        copy.TakePose(this);
        return copy;
    }

    protected void TakePose(Transform other)
    {
        _localPosition = other._localPosition;
        _localRotation = other._localRotation;
        _localScale = other._localScale;
    }

    /// <summary>What a new object below this one gets unless it brings its own.</summary>
    protected internal virtual Transform NewChild() => new();

    /// <summary>Somebody gave it a new place, turn or size.</summary>
    protected virtual void OnPoseSet() { }

    protected virtual void OnParentChanged() { }

    /// <summary>The object became active in the hierarchy, or stopped being so, or was destroyed.</summary>
    protected internal virtual void OnActiveChanged() { }

    /// <summary>Called when a child joined, left or changed places.</summary>
    protected virtual void OnChildrenChanged() { }

    internal void ReserveChildren(int count) => _children = new Transform[count];

    /// <summary>For trees that are not in play yet: no world pose to keep, no flags to pass on.</summary>
    internal void AttachNew(Transform child)
    {
        child.Parent = this;
        AddChild(child);
    }

    void AddChild(Transform child)
    {
        if (_childCount == _children.Length) Array.Resize(ref _children, Math.Max(4, _childCount * 2));
        _children[_childCount++] = child;
        ChildrenVersion++;
        OnChildrenChanged();
    }

    void RemoveChild(Transform child)
    {
        var index = Array.IndexOf(_children, child, 0, _childCount);
        // A new array: somebody may be walking the old one. A pool's children leave and return, so it keeps a place.
        var rest = new Transform[Math.Max(4, _childCount)];
        _children.AsSpan(0, index).CopyTo(rest);
        _children.AsSpan(index + 1, _childCount - index - 1).CopyTo(rest.AsSpan(index));
        _children = rest;
        _childCount--;
        ChildrenVersion++;
        OnChildrenChanged();
    }

    /// <summary>A removed object leaves the tree; its own members stay readable.</summary>
    internal void LeaveParent()
    {
        Parent?.RemoveChild(this);
        Parent = null;
    }

    void MoveChild(Transform child, int index)
    {
        var from = Array.IndexOf(_children, child, 0, _childCount);
        index = Math.Clamp(index, 0, _childCount - 1);
        if (from == index) return;
        var order = Children.ToArray();
        if (from < index) Array.Copy(order, from + 1, order, from, index - from);
        else Array.Copy(order, index, order, index + 1, from - index);
        order[index] = child;
        _children = order;
        ChildrenVersion++;
        OnChildrenChanged();
    }

    /// <summary>For transforms that work out their own place: without <see cref="OnPoseSet"/>.</summary>
    protected void Place(Vector3 localPosition)
    {
        _localPosition = localPosition;
        Moved();
    }

    protected void Moved()
    {
        Version++;
        MoveCount.Value++;
        // Asking a child brings its parents up to date, so below an outdated transform all is outdated already.
        if (!_isCurrent) return;
        _isCurrent = false;
        foreach (var child in Children) child.Moved();
    }

    void Refresh()
    {
        if (_isCurrent) return;
        var local = Matrix4x4.CreateFromQuaternion(_localRotation);
        local.M11 *= _localScale.X; local.M12 *= _localScale.X; local.M13 *= _localScale.X;
        local.M21 *= _localScale.Y; local.M22 *= _localScale.Y; local.M23 *= _localScale.Y;
        local.M31 *= _localScale.Z; local.M32 *= _localScale.Z; local.M33 *= _localScale.Z;
        local.Translation = _localPosition;
        if (Parent is null)
        {
            _toWorld = local;
            _rotation = _localRotation;
        }
        else
        {
            _toWorld = local * Parent.ToWorldMatrix;
            _rotation = Parent._rotation * _localRotation;
        }
        _isCurrent = true;
    }

    public override string ToString() => SceneObject.Name;
}

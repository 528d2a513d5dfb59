/*
 * Moves vertices, normals, indices and instance matrices into GL buffers and leaves a vertex array
 * bound for the draw call that follows. The cameras' streams share one vertex array, while a mesh
 * keeps its own in its GpuCopy and is sent again only when its change flags are set. Attribute
 * pointers and the index buffer belong to the bound vertex array, so it has to be bound before
 * attributes are described or indices uploaded.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Uploads geometry: each camera's own every frame, meshes when they have changed. Attributes are numbered as in prelude.glsl.
/// </summary>
public sealed unsafe partial class GraphicsDevice
{
    private const uint NormalAttribute = 4;
    private const uint FirstMatrixAttribute = 5;

    private GpuCopy CreateVertexArray()
    {
        var copy = new GpuCopy(this) { VertexArray = _gl.GenVertexArray(), VertexBuffer = _gl.GenBuffer(), IndexBuffer = _gl.GenBuffer() };
        _gl.BindVertexArray(copy.VertexArray);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.VertexBuffer);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.IndexBuffer);
        DescribeField(0, 3, VertexAttribPointerType.Float, nameof(Vertex.Position));
        DescribeField(1, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Color));
        DescribeField(2, 2, VertexAttribPointerType.Float, nameof(Vertex.Uv));
        DescribeField(3, 2, VertexAttribPointerType.Float, nameof(Vertex.Uv2));
        return copy;
    }

    private void DescribeField(uint attribute, int size, VertexAttribPointerType type, string field) =>
        Describe(attribute, size, type, sizeof(Vertex), Marshal.OffsetOf<Vertex>(field));

    private void Describe(uint attribute, int size, VertexAttribPointerType type, int stride, nint offset)
    {
        // Bytes are normalised, so a colour channel of 255 reaches the shader as 1.0. The pointer
        // refers to whichever ArrayBuffer is bound at this moment.
        _gl.EnableVertexAttribArray(attribute);
        _gl.VertexAttribPointer(attribute, size, type, type == VertexAttribPointerType.UnsignedByte, (uint)stride, (void*)offset);
    }

    private void UploadStream(DrawList list)
    {
        if (list.Indices.IsEmpty)
            return;

        // Comes first because the index buffer's binding is stored in the bound vertex array;
        // otherwise the stream's indices would end up in that of another mesh.
        _gl.BindVertexArray(_stream.VertexArray);
        Upload(BufferTargetARB.ArrayBuffer, _stream.VertexBuffer, list.Vertices, BufferUsageARB.StreamDraw);
        Upload(BufferTargetARB.ElementArrayBuffer, _stream.IndexBuffer, list.Indices, BufferUsageARB.StreamDraw);
    }

    private void BindMesh(Mesh mesh)
    {
        // Without a copy made by this device nothing of the mesh is on the card, so both flags are
        // raised to send all of it.
        if (mesh.Copy?.Device != this)
        {
            mesh.Copy = CreateVertexArray();
            mesh.VerticesChanged = mesh.TrianglesChanged = true;
        }

        var copy = mesh.Copy;
        _gl.BindVertexArray(copy.VertexArray);
        if (mesh.VerticesChanged)
        {
            Upload(BufferTargetARB.ArrayBuffer, copy.VertexBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
            UploadNormals(copy, mesh.Normals);
        }

        if (mesh.TrianglesChanged)
            Upload(BufferTargetARB.ElementArrayBuffer, copy.IndexBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
        mesh.VerticesChanged = mesh.TrianglesChanged = false;
    }

    private void UploadNormals(GpuCopy copy, ReadOnlySpan<Vector3> normals)
    {
        // With the attribute off, the shader reads the constant (0, 1, 0) set in the constructor.
        if (normals.IsEmpty)
        {
            _gl.DisableVertexAttribArray(NormalAttribute);
            return;
        }

        if (copy.NormalBuffer == 0)
            copy.NormalBuffer = _gl.GenBuffer();
        Upload(BufferTargetARB.ArrayBuffer, copy.NormalBuffer, normals, BufferUsageARB.StaticDraw);
        Describe(NormalAttribute, 3, VertexAttribPointerType.Float, sizeof(Vector3), 0);
    }

    private void BindInstances(ReadOnlySpan<Matrix4x4> matrices)
    {
        Upload(BufferTargetARB.ArrayBuffer, _instanceBuffer, matrices, BufferUsageARB.StreamDraw);
        // A matrix takes four attributes of 16 bytes each: row 2 is attribute 7 at byte 32. The
        // divisor of 1 moves on by one matrix per instance, not per vertex.
        for (var row = 0u; row < 4; row++)
        {
            Describe(FirstMatrixAttribute + row, 4, VertexAttribPointerType.Float, sizeof(Matrix4x4), (nint)row * sizeof(Vector4));
            _gl.VertexAttribDivisor(FirstMatrixAttribute + row, 1);
        }
    }

    /// <summary>
    /// The mesh's own vertex array would otherwise keep these attributes on for its next draw
    /// without instances.
    /// </summary>
    private void UnbindInstances()
    {
        for (var row = 0u; row < 4; row++)
            _gl.DisableVertexAttribArray(FirstMatrixAttribute + row);
    }

    private void Upload<T>(BufferTargetARB target, uint buffer, ReadOnlySpan<T> data, BufferUsageARB usage)
        where T : unmanaged
    {
        _gl.BindBuffer(target, buffer);
        _gl.BufferData(target, data, usage);
        Uploads++;
    }
}

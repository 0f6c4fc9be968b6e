// Pictures that turn towards whoever looks. All corners of one lie on the same spot of the mesh.
// normal, tangent: which way is up and right in the world. Left out, they are the viewer's own.

#ifdef VERTEX
// corner: its way from the spot, right and up, in units.
vec3 billboard(vec2 corner)
{
    mat3 viewer = transpose(mat3(_View));   // right, up and ahead
    vec3 up = normal == vec3(0) ? viewer[1] : normal;
    vec3 right = tangent.xyz == vec3(0) ? normalize(cross(up, viewer[2])) : tangent.xyz;
    return toWorld(position) + right * corner.x + up * corner.y;
}
#endif
